/*
 * Draws one season reward as a row, with its name, chest, slots and a button for the details;
 * Build joins the parts once, and Setup fills them for a given reward.
 */
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>A reward of the season: its chest, and the best that can be in it.</summary>
[View("Prefabs/Main/Tournament/TournamentSeasonRewardUIItem")]
public sealed class TournamentSeasonRewardUIItem : View
{
    private readonly Picture ground = new Picture().Sized(728, 92);
    private readonly Picture box = new Picture().At(14, 6, 78, 78);
    private readonly Label name = new Label(Texts.Ink.Sized(22)).At(104, 24, 184, 44);
    private readonly SeasonRewardSlots slots = new SeasonRewardSlots(60, 68).At(296, 15);
    private readonly Button more = new Button(Looks.Blue with { Label = Texts.Button.Sized(20) }).At(580, 13, 132, 66).Named("Details");

    protected override Node Build()
    {
        ground.Add([box, name, slots, more]);
        return ground;
    }

    /// <summary>
    /// Adds a click handler on each call, so whoever sets up the same row again has to clear its
    /// listeners first.
    /// </summary>
    public void Setup(TournamentControl.SeasonReward reward, bool isOwn)
    {
        ground.Sprite = Pieces.Ui(isOwn ? "row-light-own" : "row-light");
        name.Text = reward.Name;
        more.Text = StringsHelper.GetMessage(Message.TournamentSeeMore);
        // Without a box there is nothing to look into: the button is hidden, and its handler,
        // which needs the box, stays out of reach.
        more.Active = reward.Box is not null;
        box.Sprite = reward.Box is null ? null : AtlasControl.GetCommonIcon(reward.Box.StringId);
        slots.Show(reward.Box);
        On(more, SoundManager.WithClickLevel2(() => RewardControl.ShowContents(reward.Box!.DescriptionRef.Get(), reward.Box.StringId)));
    }
}
