/*
 * Draws one row of a common ranking board, both in the scrolling list and as the fixed row for the
 * player's own place. Setup fills it and may be called again and again on the same row, so it sets
 * each part for both cases and leaves nothing of the previous ranker. SlideIn is separate and only
 * moves what Setup has filled.
 */
using ClientDataContainer;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A player's place, score and deck.</summary>
[View("Prefabs/Main/Rank/RankUIItem")]
public sealed class RankUIItem : View
{
    private const int MostHeroes = 6;

    private readonly Picture ground = new Picture().Sized(1184, 72);
    private readonly Picture rankIcon = new Picture().At(12, 3, 66, 66);
    private readonly Label rankIn = new Label(Texts.Outlined.Centred.Sized(24)).At(76, 16, 80, 40);
    private readonly Label rankOut = new Label(Texts.Caption).At(16, 16, 148, 40);
    private readonly Label name = new Label(Texts.Value.Plain.Sized(24)).At(168, 16, 330, 40);
    private readonly Picture scoreIcon = new Picture().At(524, 14, 44, 44);
    private readonly Label score = new Label(Texts.Value.Right.Sized(24)).At(564, 16, 96, 40);
    /// <summary>
    /// Portraits stand 64 apart, so the sixth begins at 784 + 320 = 1104 and ends at 1160, inside
    /// the row's 1184.
    /// </summary>
    private readonly Portrait[] deck = [.. Enumerable.Range(0, MostHeroes).Select(static i => new Portrait(56).At(784 + i * 64, 8))];

    protected override Node Build()
    {
        // All parts hang on the ground, so fading or moving it takes the whole row along.
        ground.Add([rankIcon, rankIn, rankOut, name, scoreIcon, score]);
        ground.Add(deck);
        return ground;
    }

    public void Setup(RankCategory category, RankControl.RankAssetData ranker)
    {
        ground.Sprite = Pieces.Ui(ranker.IsOwn ? "row-selected" : "row");
        // Place 0 means unranked: icon and number give way to a text in the same spot.
        rankIcon.Active = rankIn.Active = ranker.Rank > 0;
        // Places 1 to 3 have an icon each, and all later ones share one. Place 2 asks for the name
        // ending in 2, place 7 for the one ending in ETC.
        rankIcon.Sprite = AtlasControl.GetCommonIcon(AtlasControl.RANK_ICON + (ranker.Rank <= 3 ? ranker.Rank.ToString() : AtlasControl.ETC));
        rankIn.Text = MainControl.ParseProperty(ranker.Rank);
        rankOut.Text = ranker.Rank > 0 ? "" : StringsHelper.GetMessage(Message.RankOut);
        name.Text = ranker.Name;
        scoreIcon.Sprite = AtlasControl.GetCommonIcon("Rank_Contents_" + category);
        score.Text = MainControl.ParseProperty(ranker.Score);
        for (var i = 0; i < deck.Length; i++)
        {
            // Portraits beyond the deck are hidden: with four heroes, the last two. Heroes after
            // the sixth aren't shown.
            deck[i].Active = i < ranker.Characters.Count;
            if (deck[i].Active)
                deck[i].Show(TemplateContainer<CharactersTemplate>.Find(ranker.Characters[i]));
        }
    }

    public void SlideIn(float delay)
    {
        // Hidden and shifted at once, so the row can't be seen while it waits. With a delay of
        // 0.06 it stands still after 0.2 seconds. The ground moves inside the row, so the place
        // the list gave the row isn't touched.
        ground.Alpha = 0;
        ground.X = 24;
        ground.Play(Clip.Sequence(Clip.Wait(delay), Clip.Together(ground.FadeTo(1, 0.14f), ground.MoveTo(0, 0, 0.14f))), unscaled: true);
    }
}
