/*
 * Fills the static battle data with made-up fighters, builds the result screen from it and reads
 * back the texts and places of labels. The order of calls matters: fighters are added first, then
 * AddBattleData, then the fields that say what kind of fight it was, then SetRank, and only then
 * is the scene set up. The music test needs no fighters, as it only watches the track while scenes
 * change.
 */
using ClientDataContainer;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Engine;
using Vorn.Engine.Sound;
using Vorn.Engine.Widgets;
using Type = Vorn.Client.BattleResultControl.Type;

namespace Vorn.Client.Tests.Scenes.Contents;

public sealed class ResultTests
{
    /// <summary>Of a dungeon only the own team is told, without the monsters; the clan's points stand beside it.</summary>
    [Theory]
    [InlineData(Type.Labyrinth, true)]
    [InlineData(Type.ClanDungeon, true)]
    [InlineData(Type.ClanDungeon, false)]
    [InlineData(Type.ClanDungeon, true, true)]
    public void Who_fought_monsters_sees_the_own_team(Type type, bool isWin, bool isMissed = false)
    {
        using var client = new ClientScreen();
        Add("Mira", "Archer", 4310);
        Add("Oswin", "Priest", 1240);
        Add("Juniper", "Fighter", 140_312);
        Add("Goblin", "Goblin", 9000, isMonster: true);
        BattleAssetData.AddBattleData();
        (BattleResultControl.UIType, BattleResultControl.IsWin, BattleResultControl.IsTeamLeader) = (type, isWin, true);
        (BattleResultControl.StageNo, BattleResultControl.BattleTime) = (TemplateContainer<ClanDungeonStageTemplate>.Values[0].Id, 72);

        // Set before the scene is built, because the screen reads its message about unearned
        // rewards from this state.
        BattleResultControl.IsUnearned = isMissed;

        BattleResultControl.SetRank();
        BattleResultSceneUI.Instantiate().Setup();
        client.Screen.StepSeconds(1.5);
        client.SavePng($"road/result-{type}-{isWin}{(isMissed ? "-missed" : "")}");

        // Juniper is added last but expected first: the team stands by damage dealt, 140312 before
        // 4310 before 1240. Goblin is let through the filter on purpose, so that the comparison
        // fails if a monster is listed.
        Assert.Equal(["Juniper", "Mira", "Oswin"], client.Screen.Texts.Where(static text => text is "Juniper" or "Mira" or "Oswin" or "Goblin"));
        var points = MainControl.ParseProperty(BattleResultControl.GetClanDungeonResult().ResultPoints);
        // Checked both ways: in the labyrinth the points must be absent.
        Assert.Equal(type == Type.ClanDungeon, client.Screen.Texts.Contains(points));
        // Only the missed case may show zero points together with the message.
        Assert.Equal(isMissed, points == "0" && client.Screen.Texts.Contains(StringsHelper.GetMessage(StringsHelper.Message.LeftGameUnearned)));
    }

    [Fact]
    public void What_the_enemies_have_summoned_stands_with_them()
    {
        using var client = new ClientScreen();
        Add("Mira", "Archer", 4310);
        Add("Goblin", "Goblin", 9000, isMonster: true);
        BattleAssetData.AddBattleData();
        (BattleResultControl.UIType, BattleResultControl.IsWin) = (Type.Arena, true);

        BattleResultControl.SetRank();
        BattleResultSceneUI.Instantiate().Setup();
        client.Screen.StepSeconds(1.5);
        client.SavePng("road/result-summoned");

        // X is in world coordinates, so the left half belongs to the own team and the right half
        // to the enemies.
        Assert.InRange(PlaceOf("Mira"), 0, Game.SurfaceWidth / 2);
        Assert.InRange(PlaceOf("Goblin"), Game.SurfaceWidth / 2, Game.SurfaceWidth);
        Assert.DoesNotContain("9999", client.Screen.Texts);

        // Single throws when the name is missing or stands there twice, so this also checks that a
        // fighter is shown once.
        float PlaceOf(string name) => client.Screen.Game.Root.Descendants().OfType<Label>().Single(label => label.Text == name).ToWorld(default).X;
    }

    [Fact]
    public void The_music_ends_with_the_fight_and_begins_anew_with_the_next()
    {
        using var client = new ClientScreen();
        var (player, music) = (SoundManager.Instance.MusicPlayer, Audio.GetMusic("Battle"));
        BattleResultControl.UIType = Type.Labyrinth;
        player.PlayBattleBGM();
        // Without this the next check would also pass if the music had not begun.
        Assert.True(music.IsPlaying);

        JinterSceneManager.LoadScene(SceneType.BattleResultScene);
        client.Screen.StepUnseen(2);
        Assert.False(music.IsPlaying);

        player.PlayBattleBGM();
        Assert.True(music.IsPlaying);
    }

    private static void Add(string name, string hero, double damage, bool isMonster = false)
    {
        var data = BattleAssetData.GetRoundBattleData(name);
        (data.Name, data.DamageDealt, data.DamageTaken, data.HealingDone, data.IsAlly, data.IsNpc) = (name, damage, damage / 2, 300, !isMonster, isMonster);
        // For a monster the condition holds at the first template, so its hero name has no effect.
        data.Portrait = AtlasControl.GetCharacterPortrait(TemplateContainer<CharactersTemplate>.Values.First(template => template.SkeletonName == hero || isMonster));
    }
}
