/*
 * Puts the enter condition and the star missions of each stage, in one language per run, into the
 * widgets that show them in the game, and collects the labels whose text is cut off or still holds
 * a brace. The popup and the rows are built once and filled anew for each stage; the local
 * function Look lays them out and inspects them.
 */
using ClientDataContainer;
using Vorn.Client.Network.Player;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Tests.Scenes.Campaign;

public sealed class StageTextTests
{
    [Theory]
    [ClassData(typeof(Languages))]
    public void All_missions_and_conditions_fit_their_places(string language)
    {
        using var client = new ClientScreen(language);
        UserInfo.Instance.FirstHeroId = 1001;
        var popup = EnterConditionFailureUI.Instantiate();
        var rows = new Column { new MissionData(848, isOnCream: false), new MissionData(656, isOnCream: true) };
        var earned = new StageClearMissionData(0);
        rows.Add(earned);
        client.Screen.Game.Root.Add(rows);
        // A set, because the two mission rows may report the same text. Sorted, so that the list
        // reads the same in each run.
        var faults = new SortedSet<string>();
        foreach (var stage in TemplateContainer<StagesTemplate>.Values)
        {
            var hero = TemplateContainer<CharactersTemplate>.Find(StoryProcessor.GetMainHeroId(stage));
            if (stage.EnterCondition.Type != StageEnterCondition.None)
                popup.Setup(stage);
            Look(stage.Id, popup);
            foreach (var mission in stage.StarCondition)
            {
                foreach (var row in rows.Children.OfType<MissionData>())
                    row.Setting(mission, hero);
                earned.Setup(mission);
                Look(stage.Id, rows);
            }
        }

        // Faults are gathered and reported together, so one run shows all texts that need work.
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        void Look(int stage, Node node)
        {
            // A step has to come first, so that the labels are laid out with the new text before
            // IsCut is read.
            client.Screen.Step();
            // A brace left in the text means that a placeholder was not filled in.
            foreach (var label in node.Descendants().OfType<Label>().Where(static label => label.ActiveInTree && (label.IsCut || label.Text.Contains('{', StringComparison.Ordinal))))
                faults.Add($"{stage}: {label.Text}");
        }
    }
}
