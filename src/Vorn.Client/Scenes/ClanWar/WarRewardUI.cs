/*
 * Builds a window of rewards from tables that the subclasses pass to the constructor. One Column
 * is made for each table, with its medals, points and chests already in place. The words come
 * later: a subclass's Setup passes one heading per column to SetTexts, which also sets the title
 * and the line for each rank. Headings and tables are matched by position alone, so their order
 * and number have to agree.
 */
using ClientDataContainer;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>What a war brings: one column for each way in which it can end.</summary>
public abstract class WarRewardUI : WarWindow
{
    private const float Gap = 8;

    private readonly Column[] columns;

    protected WarRewardUI(float width, params IReadOnlyList<IReadOnlyList<ClanWarRewards.Row>> rewards) : base(width, 568)
    {
        // One Gap is added before the division because the last column has none after it. For a
        // width of 928 and two tables this gives (928 - 48 + 8) / 2 - 8 = 436, so the columns
        // start at 24 and 468 and end at 904, 24 from the edge.
        var columnWidth = (width - 48 + Gap) / rewards.Count - Gap;
        columns = [.. rewards.Select((rows, i) => new Column(rows, columnWidth, isBest: i == 0).At(24 + i * (columnWidth + Gap), 56))];
        Sheet.Add([.. columns]);
    }

    protected void SetTexts(params ReadOnlySpan<string> headings)
    {
        SetTitle(StringsHelper.GetMessage(Message.ClanWarRewardInformation));
        // Runs over the columns, so too few headings throw, while surplus ones are ignored.
        for (var i = 0; i < columns.Length; i++)
            columns[i].SetTexts(headings[i]);
    }

    private sealed class Column : Node
    {
        private readonly Label heading = new Label(Texts.Outlined.Sized(26).Centred).Stretched(12, 0, 12, 6);
        private readonly Label[] texts;

        public Column(IReadOnlyList<ClanWarRewards.Row> rows, float width, bool isBest)
        {
            this.Sized(width, 488);
            var head = new Picture("ui", isBest ? "button-gold" : "button-blue").At(10, 10, width - 20, 64);
            head.Add(heading);
            Add([Pieces.LightWell(0, 0, width, 488), head]);
            texts = new Label[rows.Count];
            foreach (var (i, row) in rows.Index())
            {
                // Rows are 93 high with 6 between them. The fourth ends at 82 + 297 + 93 = 472,
                // within the column's 488; a fifth would end at 571.
                var line = Pieces.LightRow(10, 82 + i * 99, width - 20, 93);
                // The last row stands for all lower ranks, so it asks for int.MaxValue and gets
                // the plain medal. Four rows give medals 1, 2, 3 and plain; three give 1, 2 and
                // plain.
                line.Add(
                [
                    new Picture(GetMedal(i + 1 < rows.Count ? i + 1 : int.MaxValue)).At(8, 16, 56, 56),
                    texts[i] = new Label(Texts.InkHint).At(70, 10, width - 102, 30),
                    Pieces.Icon("clan-point", 36).At(68, 44),
                    new Label(Texts.Ink.Sized(22), MainControl.ParseProperty(row.ClanPoints)).At(108, 44, 90, 36),
                    new Picture(AtlasControl.GetCommonIcon(row.Chest)).At(width - 84, 36, 50, 50),
                ]);
                Add(line);
            }
        }

        public void SetTexts(string text)
        {
            heading.Text = text;
            // Has to single out the last row just as the medals do, or the text and the picture
            // would name different ranks.
            for (var i = 0; i < texts.Length; i++)
                texts[i].Text = i + 1 < texts.Length ? StringsHelper.GetMessage(Message.ClanWarRewardRankContribution, i + 1) : StringsHelper.GetMessage(Message.ClanWarRewardRankEtc);
        }
    }
}

/// <summary>For a day's war.</summary>
[View("Prefabs/Main/Clan/ClanWar/ClanWarRewardUI")]
public sealed class ClanWarRewardUI() : WarRewardUI(928, ClanWarRewards.Won, ClanWarRewards.Lost)
{
    /// <summary>
    /// The heading for winning comes first, as Won is the first table given to the constructor.
    /// </summary>
    public void Setup() => SetTexts(StringsHelper.GetMessage(Message.ClanWarRewardWin), StringsHelper.GetMessage(Message.ClanWarRewardLose));
}

/// <summary>For a season of the ranking war.</summary>
[View("Prefabs/Main/Clan/ClanRankWar/ClanRankWarRewardUI")]
public sealed class ClanRankWarRewardUI() : WarRewardUI(1232, ClanWarRewards.Season)
{
    /// <summary>
    /// Four headings, so Season may hold no more than four tables.
    /// </summary>
    public void Setup() => SetTexts(
        StringsHelper.GetMessage(Message.ClanRankWarResultRank1), StringsHelper.GetMessage(Message.ClanRankWarResultRank2),
        StringsHelper.GetMessage(Message.ClanDungeonInformationRank, 3), StringsHelper.GetMessage(Message.ClanDungeonInformationRank, 4));
}
