using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>Today's gifts, which cost a click, and today's quests.</summary>
[View("Prefabs/Main/Quest/QuestUI")]
public sealed class QuestUI : UIItem
{
    private readonly MenuFrame frame = new();
    private readonly ScrollList<QuestRewardBox> free = new ScrollList<QuestRewardBox> { Gap = 16, FadesInto = Colours.Plum }.At(40, 118, 248, 568);
    private readonly ScrollList<QuestRewardItem> daily = Pieces.List<QuestRewardItem>(364, 130, 840, 544);

    public QuestUI() => FadesOut();

    protected override Node Build() => new Node
    {
        frame, Pieces.Window(16, 96, 296, 608), free, Pieces.Window(328, 96, 936, 608), Pieces.Well(352, 120, 888, 560), daily,
        Pieces.ScrollBar(daily, 1212, 132, 536),
    }.Stretched();

    public void Setup()
    {
        AppsFlyerManager.SendEvent(AppsFlyerManager.EventType.Main_Quest);
        frame.Title = StringsHelper.GetMessage(StringsHelper.Message.DailyQuest);
        free.Offset = daily.Offset = 0;
        Refresh();
        On(frame.Back, OnClickClose);
    }

    /// <summary>The servers have counted a deed.</summary>
    public void Refresh()
    {
        free.Fill(QuestsOf(DailyAchievementType.FreeItems), static (box, quest) => box.Setup(quest));
        daily.Fill(QuestsOf(DailyAchievementType.Quest), static (row, quest) => row.Setup(quest));
    }

    private static IEnumerable<AchievementData> QuestsOf(DailyAchievementType type) =>
        UserInfo.Instance.UserQuestData.Where(quest => TemplateContainer<AchievementsTemplate>.Find(quest.TemplateId) is var row && !row.IsInvalid() && row.Type == type);
}
