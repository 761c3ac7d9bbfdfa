/*
 * Draws item icons, abilities and skills in many states on one page and saves it as a picture to
 * be looked at, and tests which effect decides the reach of a skill. AddItems and AddSkills each
 * fill a part of the same page, so their fixed positions must not run into each other. The reach
 * test uses a small effect of its own, which carries nothing but two ranges and a target.
 */
using ClientDataContainer;
using ClientDataContainer.Interfaces;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.UI;

public class ItemAndSkillPartsTests
{
    [Fact]
    public void Items_and_skills_as_they_look_everywhere()
    {
        using var client = new ClientScreen();
        var page = new Node().Sized(1280, 720);
        client.Screen.Game.Root.Add(page);
        page.Add(new Picture("backgrounds", "deck").At(-160, 0));
        page.Add(Pieces.Window(16, 16, 760, 688));
        page.Add(Pieces.Popup(792, 16, 472, 688));
        AddItems(page);
        AddSkills(page);

        client.Screen.Step();
        client.SavePng("parts");
    }

    private static void AddItems(Node page)
    {
        var items = TemplateContainer<ItemsTemplate>.Values.ToArray();
        for (var tier = 0; tier < 5; tier++)
        {
            // Six different items are shown from each of the five tiers, so a tier with fewer
            // would end in an index error.
            var ofTier = items.Where(item => (int)item.Tier == tier).ToArray();
            for (var i = 0; i < 6; i++)
            {
                // Three small icons come before three large ones. The first has neither race nor
                // material, and the steps begin further right. The material step differs by one
                // between neighbouring tiers: the last icon has 5 in tier 0 and 6 in tier 1.
                var icon = new ItemPicture(i < 3 ? 68 : 96) { ShowsRace = i > 0, ShowsMaterial = i > 0, RaceStep = i > 2 ? 6 : 0, MaterialStep = i > 1 ? i + tier % 2 : 0 };
                icon.Show(ofTier[i], i % 4);
                page.Add(icon.At(48 + i * 112, 44 + tier * 104));
            }
        }

        for (var i = 0; i < 4; i++)
        {
            var ability = new AbilityItem();
            ability.SetAbilityName("Effect resistance");
            ability.SetAbilityNum(12 * i);
            ability.SetDim(i == 3);
            page.Add(ability.At(820 + i % 2 * 8, 500 + i * 46));
        }
    }

    private static void AddSkills(Node page)
    {
        string[] kinds = ["basic", "active", "active-ultimate", "passive", "passive-ultimate"];
        // One skill for each kind, in the order of the names. The loops below go by that order,
        // and a kind without any skill makes First throw.
        var skills = kinds.Select(static kind => TemplateContainer<SkillsTemplate>.Values.First(skill => SkillPicture.KindOf(skill) == kind)).ToArray();
        for (var i = 0; i < skills.Length; i++)
        {
            var icon = new SkillPicture(92) { IsDim = i == 3 };
            icon.Show(skills[i], i);
            page.Add(icon.At(48 + i * 106, 580));
        }

        var rows = new Column(8);
        for (var i = 0; i < 3; i++)
        {
            var row = new SkillDesc();
            // The basic skill is left out. The text grows from one sentence to three, to show how
            // a row copes with more lines.
            row.Refresh(skills[i + 1], 2, string.Join(' ', Enumerable.Repeat("Deals 268 damage, throws one cell back.", i + 1)));
            rows.Add(row);
        }

        page.Add(rows.At(820, 40));
    }

    /// <summary>
    /// The larger distance on either side counts: -2 to 1 reaches 2 cells and beats 0 to 1, so the
    /// second target is named. When both reach 3, the first target stays. When both reach 0, the
    /// target of the last effect is taken, here "Me".
    /// </summary>
    [Theory]
    [InlineData(2, "2", new[] { 0, 1, 1 }, new[] { -2, 1, 2 })] // behind it counts as well
    [InlineData(3, "All", new[] { 0, 3, 3 }, new[] { 0, 3, 1 })] // of equal ones the first
    [InlineData(0, "Me", new[] { 0, 0, 0 }, new[] { 0, 0, 5 })] // nowhere to reach: the last one
    public void The_reach_of_a_skill_is_that_of_its_farthest_effect(int cells, string target, int[] first, int[] second)
    {
        using var client = new ClientScreen(); // for the words
        var (found, type) = SkillDesc.FindReach([new Effect(first), new Effect(second)]);

        Assert.Equal((cells, target), (found, SkillDesc.NameTarget(type)));
    }

    /// <param name="aim">Nearest cell, farthest cell, target.</param>
    private sealed class Effect(int[] aim) : ISkillEffect, ITarget
    {
        public string StringId { get; set; } = "";

        SkillTarget ITarget.Type { get; set; } = (SkillTarget)aim[2];

        public int TargetableMinRange { get; set; } = aim[0];

        public int TargetableMaxRange { get; set; } = aim[1];

        /// <summary>
        /// The effect is its own target, so one array describes both.
        /// </summary>
        public ITarget GetTarget() => this;

        public SkillEffectType Type() => default;

        /// <summary>
        /// No template is given, so the reach must be found from the ranges and the target alone.
        /// </summary>
        public SkillsEffectsAbnormalStateTemplate? GetAbnormalStateTemplate() => null;

        public SkillsEffectsDamageTemplate? GetDamageTemplate() => null;

        public SkillsEffectsBuffTemplate? GetBuffTemplate() => null;

        public SkillsEffectsInstantTemplate? GetInstantTemplate() => null;

        public int GetDuration() => 0;

        public string GetSubsection() => "";

        public int GetFireDelay(int index) => 0;
    }
}
