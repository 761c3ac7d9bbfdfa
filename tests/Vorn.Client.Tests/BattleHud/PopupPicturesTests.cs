using ClientDataContainer;
using GameContents.Battle.Skills;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Scenes.BattleScene.Hud;
using Vorn.Client.UI.Parts;
using ItemContainerType = Vorn.Client.Constants.ItemContainerType;

namespace Vorn.Client.Tests.BattleHud;

/// <summary>Everything that can open over a battle, opened as a player does it. Leaves a picture of each for people to look at.</summary>
public sealed class PopupPicturesTests
{
    [Fact]
    public void Everything_opens_with_a_click_and_closes_with_another_beside_it()
    {
        using var game = new ArenaGame();
        ArenaGame.Session.SkillLevelUpController!.SetAskedPopup(true); // nothing else opens
        game.Give(ArenaGame.Kinds(7));
        game.Give(ArenaGame.Kinds(3));
        game.Give(ArenaGame.Kinds(1));
        game.Screen.StepSeconds(2);
        game.SavePng("panel");

        Look("item", static (game) => game.Screen.Click(game.SlotsOf(ItemContainerType.Inventory)[0].GetItemIcon()!));
        Look("item-parts", static (game) =>
        {
            game.Screen.Click(game.SlotsOf(ItemContainerType.Inventory)[0].GetItemIcon()!);
            game.Screen.StepSeconds(0.3);
            game.Screen.Click("detail");
        });
        Look("offer", static (game) => game.Screen.Click(game.SlotsOf(ItemContainerType.Shop)[1].GetItemIcon()!));
        Look("set", static (game) => game.Screen.Click(game.Screen.Game.Root.Descendants().OfType<SetEffectIcon>().First()));
        Look("wish", static (game) => game.Screen.Click("wish"));
        Look("hero", static (game) => game.Screen.Click("entry of " + ArenaGame.Hero.Nickname));
        Look("log", static (game) => game.Screen.Click("battle-log"));
        Look("status", static (game) => game.Screen.Click("battle-status"));
        Look("others", static (game) => game.Screen.Click("other-battles"));

        void Look(string name, Action<ArenaGame> open)
        {
            open(game);
            game.Screen.StepSeconds(0.6);
            Assert.True(UIManager.HasAnyPopup(), name);
            game.SavePng(name);
            game.Screen.Click(new System.Numerics.Vector2(4, 400));
            game.Screen.StepSeconds(0.2);
            Assert.False(UIManager.HasAnyPopup(), name);
            Assert.Null(game.Screen.Find("popup background"));
        }
    }

    /// <summary>Its first floors have the numbers of the first stages, where the lessons keep what the player has bought.</summary>
    [Fact]
    public void In_the_clan_dungeon_items_can_be_sold_at_once()
    {
        using var game = new ArenaGame("PVEClanDungeon");
        game.Give(ArenaGame.Kinds(1));

        game.Screen.Click(game.SlotsOf(ItemContainerType.Inventory)[0].GetItemIcon()!);
        game.Screen.StepSeconds(0.6);

        Assert.NotNull(game.Screen.Find("sell"));
        Assert.NotNull(game.Screen.Find("move"));
    }

    [Fact]
    public void What_lies_beside_the_popups()
    {
        using var game = new ArenaGame();
        var skill = game.Screen.Game.Root.Descendants().OfType<SkillIcon>().First();
        game.Screen.Game.Pointer.MoveTo(skill.ToWorld(skill.Size / 2));
        game.Screen.StepSeconds(0.5);
        game.SavePng("skill-tip");
        Assert.True(game.Screen.Game.Root.Descendants().OfType<SkillDesc>().Single().ActiveInTree);
        game.Screen.Game.Pointer.MoveTo(default);
        game.Screen.Step(2);
        Assert.DoesNotContain(game.Screen.Game.Root.Descendants().OfType<SkillDesc>(), static desc => desc.ActiveInTree);
        game.Screen.Click(skill); // is a click on its hero
        Assert.True(UIManager.HasAnyPopup());
        UIManager.CloseAllPopup();

        game.Give(ArenaGame.Kinds(6));
        Hold("drag-offer", game.SlotsOf(ItemContainerType.Shop)[1], new(180, 480));
        Hold("drag-item", game.SlotsOf(ItemContainerType.Inventory)[0], new(700, 440));

        game.Screen.Click("emote");
        game.Screen.Click("round map");
        game.Screen.StepSeconds(0.3);
        game.SavePng("faces");
        game.Screen.Click(game.Screen.Game.Root.Descendants().OfType<EmoticonSlot>().First());
        game.Screen.StepSeconds(0.6);
        game.SavePng("face");
        Assert.Single(game.Screen.Game.Root.Descendants().OfType<PopupEmoticonChat>(), static bubble => bubble.ActiveInTree);
        game.Screen.Click("arrow-down");
        game.Screen.StepSeconds(0.5);
        game.SavePng("hidden");

        void Hold(string name, InventorySlot slot, System.Numerics.Vector2 place)
        {
            var pointer = game.Screen.Game.Pointer;
            pointer.Press(slot.ToWorld(slot.Size / 2));
            pointer.MoveTo(place);
            game.Screen.Step(5);
            game.SavePng(name);
            pointer.Release(place);
            game.Screen.StepSeconds(0.3);
        }
    }

    [Fact]
    public void Skills_trades_and_ends()
    {
        using var game = new ArenaGame();
        var hero = ArenaGame.Hero;
        List<Skill> candidates = [hero.GetAllSkills().First(static skill => !skill.IsMoveSkill), .. hero.GetProperSkillSet().ReservedSkills.Where(static skill => skill.Template.SkillCategory == SkillCategoryType.Ultimate).Take(1), hero.GetProperSkillSet().ReservedSkills[0]];
        var popup = SceneBase.OpenPopup<PopupSkillLevelUp>();
        popup.Init(new SkillLevelUpController(), candidates, static () => { });
        popup.Show();
        game.Screen.StepSeconds(6);
        game.SavePng("skills");
        game.Screen.Click(candidates[1].GetTemplateStringId());
        game.Screen.StepSeconds(0.5);
        game.SavePng("skill-chosen");
        SceneBase.ReleaseAllPopupResource();

        var trader = new SpecialTradeSelector();
        trader.BuildOnce();
        var trades = TemplateContainer<StageSpecialTradesTemplate>.Values.ToArray();
        trader.Setup([.. new[] { 1001, 1014, 1003 }.Select((id, index) => (TemplateContainer<CharactersTemplate>.Find(id), trades[index * 5], (Action)(static () => { }), 340))]);
        UIManager.SetPopup(trader);
        game.Screen.StepSeconds(0.4);
        trader.Descendants().OfType<SpecialTrade>().ElementAt(1).OnClickBuy();
        game.Screen.StepSeconds(0.6);
        game.SavePng("trade");
        UIManager.CloseAllPopup();

        UIManager.ShowConfirmAlert("Notice", "You already own this item at the highest level.", PopupConfirmAlert.PopupType.YesOrNo);
        game.Screen.StepSeconds(0.4);
        game.SavePng("question");
        UIManager.CloseAllPopup();

        foreach (var (result, isPvp) in new[] { (BattleResult.Win, true), (BattleResult.Lose, true), (BattleResult.Draw, true), (BattleResult.Lose, false) })
        {
            var end = SceneBase.OpenPopup<PopupBattleEnd>();
            end.Init(result, isPvp, static () => { });
            end.Show();
            game.Screen.StepSeconds(0.6);
            game.SavePng($"end-{result}-{isPvp}");
            SceneBase.ReleaseAllPopupResource();
        }
    }
}
