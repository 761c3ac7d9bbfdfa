using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Engine;
using Vorn.Engine.Views;

namespace Vorn.Client;

/// <summary>Tells a new player what the map is for. It keeps no click from it.</summary>
[View("Prefabs/Tutorial/CampaignChapterTutorialUI")]
public sealed class ChapterTutorial : View
{
    private readonly TutorialNotice notice = new() { IsAsking = true };

    public ChapterTutorial()
    {
        this.Stretched();
        IgnoresPointer = true;
        BuildOnce();
    }

    protected override Node Build()
    {
        notice.BuildOnce();
        notice.SetText(StringsHelper.GetMessage(StringsHelper.Message.StageChapterTutorialText));
        notice.IsVeiled = false;
        notice.MoveNoticeBoardTo(new(812, 236));
        return notice;
    }
}
