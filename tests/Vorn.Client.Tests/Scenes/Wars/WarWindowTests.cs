/*
 * Tests the windows and notices of the wars with made-up data and no server. One test opens the
 * windows in each language, saves pictures and searches for text faults, much like a tour. The
 * others check how a result is put into words, how notices queue up in the lobby control, and
 * where clans stand in a bracket. AddNotice just stores a notice; it is told when ShowNotice is
 * called.
 */
using ClientDataContainer;
using GameContents.StoredDecks;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;

namespace Vorn.Client.Tests.Scenes.Wars;

/// <summary>What wars tell without a server.</summary>
public sealed class WarWindowTests
{
    /// <summary>
    /// The two equal values at the top are there to make two members share the first rank.
    /// </summary>
    private static readonly int[] Powers = [900, 900, 700, 500];

    [Theory]
    [ClassData(typeof(Languages))]
    public void Every_window_can_be_read(string language)
    {
        using var client = new ClientScreen(language);
        UserInfo.Instance.LocalUserData = new ClientUserData();
        Look("rewards", static () => JinterUIManager.ShowPopup<ClanWarRewardUI>().Setup());
        Look("season-rewards", static () => JinterUIManager.ShowPopup<ClanRankWarRewardUI>().Setup());
        Look("draw", static () => JinterUIManager.ShowPopup<ClanWarResultUI>().Setup(MakeResult(BattleResult.Draw)));
        // 900, 900, 700 and 500 must give the medals 1, 1, 2 and 3: equals share a rank and the
        // next one leaves no gap. The rank is the last character of the sprite name. Four are
        // enough, as both clans have the same members.
        Assert.Equal(["1", "1", "2", "3"], client.Screen.Game.Root.Descendants().OfType<Engine.Widgets.Picture>()
            .Where(static picture => picture.ActiveInTree && picture.Sprite?.Name.StartsWith("Rank_Icon", StringComparison.Ordinal) == true).Take(4).Select(static medal => medal.Sprite!.Name[^1..]));
        Look("walkover", static () => JinterUIManager.ShowPopup<ClanWarResultUI>().Setup(MakeResult(BattleResult.Walkover)));

        void Look(string name, Action open)
        {
            JinterUIManager.CloseAllPopup();
            open();
            client.Screen.StepSeconds(0.5);
            client.SavePng($"tour/war-{name}-{language}");
            Assert.Empty(TextFaults.Find(client.Screen));
        }
    }

    private static ClanWarResultData MakeResult(BattleResult result)
    {
        // Each member's deck starts one hero further on in the list, so that the four rows do not
        // look alike.
        var fighters = Powers.Select(static (point, i) => new ClanWarUserData
        {
            Nickname = "Member" + i, AccountLevel = 20 + i, Point = point,
            Deck = [.. PlayableCharacterListHolder.Instance.PlayableCharacters.Skip(i).Take(StoredDeck.Heroes).Select(static hero => new AutoSettingCharacterData
            {
                TemplateId = hero.Id, Skills = CharacterStatHelper.Instance.MakeDefaultCharacterSkills(hero.Id)!.FindAll(static skill => skill.Equipped),
            })],
        }).ToList();
        return new() { BattleResult = result, MyClanName = "MoonlitFoxes", OpponentClanName = "SaltyAnchors", MyClanPoint = 12_000, OpponentClanPoint = 12_000, MyClanMemberUserData = fighters, OpponentClanUserData = fighters };
    }

    /// <summary>
    /// Points above 2000 hold the bonus for a clean sweep: 2001 is told as 1 and 2000, while 2000
    /// itself is a plain contribution. A defeat shows its points without a plus sign, and a
    /// walkover opens no notice at all.
    /// </summary>
    [Theory]
    [InlineData(BattleResult.Win, 2000, "Victory\nContribution +2000")]
    [InlineData(BattleResult.Win, 2001, "Victory\nContribution +1\nClean sweep bonus +2000")]
    [InlineData(BattleResult.Lose, 100, "Defeat\nContribution 100")]
    [InlineData(BattleResult.Draw, 400, "Draw\nContribution +400")]
    [InlineData(BattleResult.Walkover, 400, null)]
    public void A_result_tells_what_it_was_worth(BattleResult result, int point, string? text)
    {
        using var client = new ClientScreen();
        ClanRankWarLobbyControl.Instance.AddNotice(result, point);
        ClanRankWarLobbyControl.Instance.ShowNotice();
        client.Screen.Step();
        Assert.Equal(text is null ? 0 : 1, JinterUIManager.PopupCount);
        if (text is not null)
            Assert.Contains(text, client.Screen.Texts);
    }

    [Fact]
    public void News_that_comes_while_others_are_told_waits_for_the_next_time()
    {
        using var client = new ClientScreen();
        var (war, told) = (ClanRankWarLobbyControl.Instance, new List<string>());
        war.AddNotice(() => told.Add("oldest"));
        // This notice adds another while it is being told. The first ShowNotice must tell what was
        // waiting when it began and leave "late" to the second call; telling it at once would
        // break the first check.
        war.AddNotice(() => war.AddNotice(() => told.Add("late")));

        war.ShowNotice();
        Assert.Equal(["oldest"], told);
        war.ShowNotice();
        Assert.Equal(["oldest", "late"], told);
    }

    [Fact]
    public void A_clan_stands_where_it_has_come_to_and_its_way_is_lit()
    {
        // Each call makes new objects, so the "A" of the first round is not the same instance as
        // that of the second. The bracket has to recognise a clan by what it holds.
        static (ClanData, ClanData) Pair(string? one, string? other) => (Make(one)!, Make(other)!);
        static ClanData? Make(string? name) => name is null ? null : new ClanData { Name = name };

        // A place is the round and the slot in it, two slots to a pair. A moves from slot 0 of the
        // first round to (1, 0), while B and C stay at (0, 1) and (0, 2). Late first appears at
        // (1, 1) and goes on to (2, 0). An empty side and an empty round add nothing.
        var bracket = Bracket.Make([Pair("A", "B"), Pair("C", null)], [Pair("A", "Late")], [Pair("Late", null)], []);

        Assert.Equal([("B", new BracketPlace(0, 1)), ("C", new(0, 2)), ("A", new(1, 0)), ("Late", new(2, 0))], bracket.Clans.Select(static entry => (entry.Clan.Name, entry.Place)));
        // The ways are the places that a clan has left for the next round: A's first one and
        // Late's.
        Assert.Equal([new BracketPlace(0, 0), new(1, 1)], bracket.Ways);
    }
}
