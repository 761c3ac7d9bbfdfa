/*
 * Lets the user tick skills of one hero and hands the result to the caller. Setup copies the
 * earlier choice into ticked, and the rows change that set as their toggles are clicked. OK passes
 * a new list to onClose and closes the dialog, while Cancel just closes it, so the caller's own
 * list is not touched.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>With which skills a hero goes into the test games.</summary>
[View("Prefabs/Main/PopupChooseCharacterSkillSet")]
public sealed class PopupChooseCharacterSkillSet : Dialog
{
    private readonly ScrollList<SkillAndCheck> skillAndChecks = new ScrollList<SkillAndCheck> { Gap = 6, FadesInto = Colours.Cream }.At(24, 52, 568, 424);
    private readonly Button cancel = new Button(Looks.Blue, "Cancel").At(24, 496, 272, 80);
    private readonly Button confirm = new Button(Looks.Gold, "OK").At(320, 496, 272, 80);

    /// <summary>Places in the hero's list of skills, in their order.</summary>
    private readonly SortedSet<int> ticked = [];

    public PopupChooseCharacterSkillSet() : base(616, 608) => Sheet.Add([skillAndChecks, cancel, confirm]);

    public void Setup(CharactersTemplate hero, IEnumerable<int> chosen, Action<IReadOnlyList<int>> onClose)
    {
        Begin("Skills");
        ticked.Clear();
        ticked.UnionWith(chosen);
        skillAndChecks.Offset = 0;
        // The places are numbered before invalid skills are left out, so they still fit the hero's
        // full list. If place 1 is invalid, the rows stand for 0, 2, 3 and so on.
        skillAndChecks.Fill(hero.Skills.Index().Where(static skill => !skill.Item.IsInvalid()), (row, skill) =>
            row.Setup(skill.Item, ticked.Contains(skill.Index), isOn => _ = isOn ? ticked.Add(skill.Index) : ticked.Remove(skill.Index)));
        OnClick(cancel, AdminControl.SkillSet.Close);
        OnClick(confirm, () =>
        {
            // The set is sorted, so ticks made as 5, 0, 2 arrive as 0, 2, 5. With too many ticks
            // the lowest places win, whatever the order of clicking. No ticks give an empty list.
            onClose([.. ticked.Take(Consts.MaxSkillCount)]);
            AdminControl.SkillSet.Close();
        });
    }

    private sealed class SkillAndCheck : View
    {
        private readonly Toggle toggle = new Toggle(Pieces.Ui("row-light-own"), Pieces.Ui("row-light")).Sized(568, 66);
        private readonly Label skillName = new Label(Texts.Ink.Sized(24)).At(24, 0, 440, 62);

        protected override Node Build()
        {
            toggle.On.Add(new Picture("ui", "check-on").At(500, 4, 54, 54));
            toggle.Off.Add(new Picture("ui", "check-off").At(500, 4, 54, 54));
            toggle.Add(skillName);
            return toggle;
        }

        public void Setup(SkillsTemplate skill, bool isOn, Action<bool> changed)
        {
            skillName.Text = skill.NameConditionalRef.Get();
            // Put in place before the handler is attached, and silently, because ticked already
            // holds this state.
            toggle.SetSilently(isOn);
            On(toggle, changed);
        }
    }
}
