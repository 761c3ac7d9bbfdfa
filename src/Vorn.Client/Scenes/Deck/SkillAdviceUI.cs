/*
 * Shows a popup that explains skill frames and signs, one row for each entry of Lines. The index
 * of an entry ties everything together: it picks the text, the height from TopOf and, in the first
 * five rows, the example skill; the last three rows carry a sign instead. Build lays out the
 * nodes, while Setup writes the texts, loads the skills and binds the close button. Instantiate
 * doesn't call Setup, so its caller has to.
 */
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Parts;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What the frames and signs of the skills mean.</summary>
[View("Prefabs/Deck/SkillAdviceUI")]
public sealed class SkillAdviceUI : UIItem
{
    private const float RowHeight = 61.4f;
    private const int SkillLines = 5;

    /// <summary>One skill in each of the five frames, then the signs.</summary>
    private static readonly (Message Text, string? Skill)[] Lines =
    [
        (Message.SkillBasic, "Fighter_StraightPunch"), (Message.SkillActive, "Fighter_Headbutt"), (Message.SkillPassive, "Fighter_ToughBody"),
        (Message.SkillActiveUltimate, "Fighter_Thunderclap"), (Message.SkillPassiveUltimate, "Fighter_BlazingFist"),
        (Message.SkillRange, null), (Message.SkillTarget, null), (Message.SkillCooldownTime, null),
    ];

    private readonly Ribbon title = new(640, 32);
    private readonly Button close = new Button(Looks.Close).At(976, 50).Named("Close");
    /// <summary>
    /// Five pictures for the first five entries of Lines. A skill named in a later entry would make
    /// Setup reach past the end of this array.
    /// </summary>
    private readonly SkillPicture[] skills = [.. Enumerable.Range(0, 5).Select(static i => new SkillPicture(55).At(322, TopOf(i) + 3))];
    private readonly Label[] texts = [.. Lines.Select(static (_, i) => new Label(Texts.Ink.Sized(22)).At(412, TopOf(i), 560, RowHeight))];

    public SkillAdviceUI() => FadesOut(0.12f);

    /// <summary>
    /// Rows 0 to 4 stand in the upper well, later ones start anew in the lower. Row 4 is at 118 + 4
    /// * 61.4 = 363.6, row 5 at 454, row 7 at 576.8.
    /// </summary>
    private static float TopOf(int line) => line < SkillLines ? 118 + line * RowHeight : 454 + (line - SkillLines) * RowHeight;


    protected override Node Build()
    {
        SkillChip[] signs = [new ReachChip { Cells = 1 }, new SkillChip("stat-critical-rate") { Text = "1" }, new SkillChip("clock") { Text = "2" }];
        var panel = new Node { Pieces.Cover(), Pieces.Popup(264, 72, 752, 600), Pieces.LightWell(288, 112, 704, 320), Pieces.LightWell(288, 448, 704, 196), title, close };
        // Every second row gets a light ground: 0, 2, 4 and 6.
        for (var i = 0; i < Lines.Length; i += 2)
            panel.Add(new ColourBox(Colours.LightRow, 12).At(296, TopOf(i), 688, RowHeight));
        // The order of the signs has to match the last three entries of Lines: range, target,
        // cooldown.
        for (var i = 0; i < signs.Length; i++)
            panel.Add(signs[i].At(318, TopOf(SkillLines + i) + 16));
        panel.Add(skills);
        panel.Add(texts);
        return panel.Stretched();
    }

    public static SkillAdviceUI Instantiate() => JinterUIManager.AddAbsoluteUI<SkillAdviceUI>();

    public void Setup()
    {
        title.Title.Text = StringsHelper.GetMessage(Message.Advice);
        for (var i = 0; i < Lines.Length; i++)
        {
            texts[i].Text = StringsHelper.GetMessage(Lines[i].Text);
            if (Lines[i].Skill is { } example)
                skills[i].Show(TemplateContainer<SkillsTemplate>.Find(example));
        }

        On(close, OnClickClose);
    }
}
