/*
 * Asks for up to five stars and goes one of two ways with them: the full five close the popup and
 * open the store page, anything less swaps the stars for a word of thanks. The two halves, rating
 * and thanks, lie in the same place, and SetReview keeps one of them active. Build creates the
 * star toggles that Setup then binds, so Build has to run first.
 */
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>How the player likes the game. Whoever loves it may tell others in the store.</summary>
[View("Prefabs/Main/Set/ReviewUI")]
public sealed class ReviewUI : UIItem
{
    public const int MAX_VALUE = 5;

    private readonly Ribbon titleText = new(640, 170);
    private readonly Button close = new Button(Looks.Close).At(904, 184).Named("Close");
    private readonly Node rating = new Node().Stretched();
    private readonly Node thanks = new Node().Stretched();
    private readonly Label descriptionText = new Label(Texts.Ink.Centred.Wrapped.Sized(22)).At(376, 244, 528, 64);
    /// <summary>
    /// Holds nulls until Build fills it, index 0 being the leftmost star.
    /// </summary>
    private readonly Toggle[] slider = new Toggle[MAX_VALUE];
    private readonly Button review = new Button(Looks.Gold).At(520, 436, 240, 84).Named("Review");
    private readonly Label resultText = new Label(Texts.Ink.Centred.Wrapped.Sized(22)).At(376, 348, 528, 84);
    private readonly Button confirm = new Button(Looks.Green).At(520, 448, 240, 72).Named("Confirm");

    public ReviewUI() => FadesOut(0.12f);

    /// <summary>In stars; 0 until the player has chosen.</summary>
    public int Value { get; private set; }

    protected override Node Build()
    {
        rating.Add([descriptionText, review]);
        // The stars stand 88 apart from 426 on, so the fifth starts at 778 and ends at 854, which
        // centres the row on 640.
        for (var i = 0; i < MAX_VALUE; i++)
            rating.Add(slider[i] = new Toggle(Pieces.Ui("icon-star-on"), Pieces.Ui("icon-star-off")).At(426 + i * 88, 320, 76, 76).Named($"Star{i + 1}"));
        thanks.Add([Pieces.Icon("stat-health", 96).At(592, 244), resultText, confirm]);
        return new Node { Pieces.Cover(), Pieces.Popup(336, 212, 608, 340), titleText, close, rating, thanks }.Stretched();
    }

    public void Setup()
    {
        titleText.Title.Text = review.Text = StringsHelper.GetMessage(Message.SetupReview);
        descriptionText.Text = StringsHelper.GetMessage(Message.SetupReviewNotice);
        resultText.Text = StringsHelper.GetMessage(Message.SetupReviewThanks);
        confirm.Text = StringsHelper.GetMessage(Message.Confirm);
        SetValue(0);
        SetReview(true);
        for (var i = 0; i < MAX_VALUE; i++)
        {
            // A copy for the handler to capture: the loop variable is shared by all the lambdas
            // and would be 5 by the time of a click.
            var stars = i + 1;
            // The toggle's own new state is ignored. Clicking the third star while three are lit
            // switches it off, and SetValue(3) lights it again.
            On(slider[i], _ => SetValue(stars));
        }

        On(close, SetupControl.ReviewUI.Close);
        On(review, OnClickReview);
        On(confirm, SetupControl.ReviewUI.Close);
    }

    public void SetReview(bool isReview)
    {
        rating.Active = isReview;
        thanks.Active = !isReview;
    }

    /// <summary>All stars up to the one that was clicked.</summary>
    private void SetValue(int stars)
    {
        Value = stars;
        // With stars at 3, indexes 0 to 2 are lit and 3 and 4 dark. Set silently, so that the
        // other toggles don't call back into this method.
        for (var i = 0; i < MAX_VALUE; i++)
            slider[i].SetSilently(i < stars);
    }

    private void OnClickReview()
    {
        // Four stars lead to the thanks, and so does 0, when no star was chosen; 5 goes on to the
        // store.
        if (Value < MAX_VALUE)
        {
            SetReview(false);
            return;
        }

        SetupControl.ReviewUI.Close();
        _ = InitControl.OpenStoreAsync("store");
    }
}
