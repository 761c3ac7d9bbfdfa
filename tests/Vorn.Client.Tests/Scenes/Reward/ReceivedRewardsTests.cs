/*
 * Hands rewards to RewardControl.Receive and checks what becomes of the player's data in UserInfo,
 * without looking at a window. The constructor lays down known amounts, one hero and two decks,
 * and the tests compare against these. UserInfo.Instance is shared by whatever runs in the
 * process, so each test starts by overwriting the parts it needs.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Network.Player;

namespace Vorn.Client.Tests.Scenes.Reward;

public sealed class ReceivedRewardsTests : IDisposable
{
    private readonly ClientScreen client = new();

    public ReceivedRewardsTests()
    {
        User.UserResourceData = new UserData { Gold = 100, Cash = 10, PveCards = 1 };
        User.ClanMemberInfo = null;
        User.CharacterUpgradedDatas = [new CharacterUpgradedData(Id("Fighter"), 5, 0, [])];
        User.SetDeckInfo([new DeckInfo { Characters = [Id("Fighter")] }, new DeckInfo { Index = 1 }]);
    }

    private static UserInfo User => UserInfo.Instance;

    public void Dispose()
    {
        // Takes the heroes out of the shared UserInfo again, so that they don't stay there for a
        // later test.
        User.CharacterUpgradedDatas = [];
        client.Dispose();
    }

    /// <summary>Some answers name what the player has now, others only what was added.</summary>
    [Fact]
    public void Currencies_are_counted_once()
    {
        var rewards = new Rewards { Gold = 50, Cash = 5, CardOfPve = 2, ClanPoint = 30 };
        // Without totals everything is added: 100 + 50 gold, 10 + 5 cash, 1 + 2 cards. The clan
        // points find no member info and are passed over.
        RewardControl.Receive(rewards);
        Assert.Equal((150, 15, 3), (User.UserResourceData.Gold, User.UserResourceData.Cash, User.UserResourceData.PveCards));

        User.ClanMemberInfo = new ClanMemberInfo { ClanPoint = 7, ClanTotalPoint = 70 };
        // Totals replace the gold and cash, so their 50 and 5 aren't added again. The cards have
        // no total here and still grow from 3 to 5, and the clan points are added to both counts,
        // 7 + 30 and 70 + 30.
        RewardControl.Receive(rewards, new RewardControl.Totals(Gold: 40, Cash: 2));
        Assert.Equal((40, 2, 5), (User.UserResourceData.Gold, User.UserResourceData.Cash, User.UserResourceData.PveCards));
        Assert.Equal((37, 100), (User.ClanMemberInfo.ClanPoint, User.ClanMemberInfo.ClanTotalPoint));
    }

    [Fact]
    public void Heroes_and_what_belongs_to_them_join_those_that_the_player_has()
    {
        var skill = TemplateContainer<CharactersTemplate>.Find("Ninja").Skills[5].Id;
        var skin = TemplateContainer<SkinsTemplate>.Find("Fighter.alt").Id;
        // The deck has Index 4, though the player's are 0 and 1. Its heroes still end up in the
        // first deck without the -1 places, and no third deck appears.
        RewardControl.Receive(new Rewards
        {
            UpdatedDeckInfo = new DeckInfo { Index = 4, Characters = [Id("Fighter"), Id("Ninja"), -1, -1, -1, -1] },
            CharacterRewardDatas =
            [
                new() { TemplateId = Id("Ninja"), Exp = 30 }, new() { TemplateId = Id("Ninja"), Exp = 12 }, new() { TemplateId = Id("Ninja"), AcquiredSkill = skill },
                new() { TemplateId = Id("Fighter"), AcquiredSkin = skin }, new() { TemplateId = Id("Fighter") },
            ],
        });

        // Three entries for the Ninja make one hero with 30 + 12 pieces, and the Fighter keeps the
        // 5 from before, as neither of his entries brings any.
        Assert.Equal([Id("Fighter"), Id("Ninja")], User.CharacterUpgradedDatas.Select(static hero => hero.TemplateId));
        var (fighter, ninja) = (User.CharacterUpgradedDatas[0], User.CharacterUpgradedDatas[1]);
        Assert.Equal((5, 42), (fighter.EarnedExp, ninja.EarnedExp));
        Assert.Equal((skill, false), (ninja.Skills[^1].TemplateId, ninja.Skills[^1].Equipped)); // its places are taken by what it knows from the start
        Assert.True(ninja.Skills.Count > 1);
        Assert.Equal(skin, Assert.Single(fighter.Skins).TemplateId);
        Assert.True(SkinControl.IsOwn(skin));
        Assert.Equal([Id("Fighter"), Id("Ninja")], User.DeckInfos[0].Characters);
        Assert.Equal(2, User.DeckInfos.Count);
    }

    private static int Id(string hero) => TemplateContainer<CharactersTemplate>.Find(hero).Id;
}
