/*
 * Explains in a popup why a stage can't be entered and offers a button that leads towards meeting
 * the condition. Instantiate shows it and Setup must follow, since the stage, the texts and the
 * button's listener come from there. A click closes the popup and hands the stage to
 * EnterConditionFailureControl.
 */
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>Why a stage is still closed, and the way to change that.</summary>
[View("Prefabs/Main/Story/EnterConditionFailureUI")]
public sealed class EnterConditionFailureUI : UIItem
{
    private readonly Ribbon title = new(640, 158);
    private readonly Picture padlock = Pieces.Icon("lock", 88).At(420, 264);
    private readonly Label desc = new Label(Texts.Ink.Wrapped with { Size = 22 }).At(548, 248, 324, 120);
    private readonly Button confirm = new Button(Looks.Gold).At(504, 392, 272, 76).Named("DirectLink");
    private StagesTemplate currentStage = null!; // it opens for one

    public EnterConditionFailureUI() => PopsUp();

    protected override Node Build() => new Node
    {
        Pieces.Popup(372, 196, 536, 300), Pieces.LightWell(404, 248, 120, 120), padlock, title, desc, confirm,
    }.Stretched();

    public static EnterConditionFailureUI Instantiate() => JinterUIManager.ShowPopup<EnterConditionFailureUI>();

    public void Setup(StagesTemplate stage)
    {
        currentStage = stage;
        title.Title.Text = StringsHelper.GetMessage(Message.StoryCheckConditionFailure);
        desc.Text = StoryEnterConditionChecker.Instance.CanEnter(stage).Failure;
        var type = stage.EnterCondition.Type;
        // The range compares the enum's numeric values, so reordering its members or adding one in
        // between changes which types say "move". CurrentHeroOverStar is added only until the
        // player has been led to an upgrade once.
        var isMove = type is >= StageEnterCondition.ArenaPlay and <= StageEnterCondition.EquippedAnySkill
            || (type == StageEnterCondition.CurrentHeroOverStar && !UserInfo.Instance.LocalUserData.FirstIndicatedUpgraded);
        confirm.Text = StringsHelper.GetMessage(isMove ? Message.Move : Message.StoryDirectLink);
        On(confirm, OnDirectLink);
        // The padlock shakes for 0.3 seconds in all and ends upright at 0.
        padlock.Play(Clip.Sequence(padlock.TurnTo(-12, 0.1f), padlock.TurnTo(10, 0.1f), padlock.TurnTo(0, 0.1f)), unscaled: true);
    }

    public override void DisposeUI() => ClearListeners();

    public override void OnDimClick() => OnClickClose();

    public void OnDirectLink()
    {
        // Closed first, because the link may open a question of its own or load another scene.
        OnClickClose();
        EnterConditionFailureControl.OnDirectLink(currentStage);
    }
}
