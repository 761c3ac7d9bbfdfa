/*
 * Turns reward and box templates into changes of a player, and records them in the Rewards of the
 * caller. GiveBox resolves a box to single rewards; Give then adds a currency or goes on to
 * GivePieces, GiveSkill, GiveSkin or GivePremium. Heroes come in through FindOrAddHero, so a
 * player gets a missing hero along with the pieces, skill or skin meant for it. Where no wanted
 * skill or skin is lacking, GiveSpare sends another reward through Give. The same Rewards is
 * passed all the way down, so one box may leave several entries.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Economy;

/// <summary>
/// The only way in which players get goods. It changes the player and tells in a <see cref="Rewards"/> what the client
/// has to repeat. Each entry carries one thing only, because the client shows one card for each.
/// </summary>
internal sealed class RewardGiver(IRandomGenerator random, TimeProvider clock)
{
    /// <summary>What luck brings comes last, because the client shows the cards in this order.</summary>
    public void GiveBox(Player player, BoxesTemplate box, Rewards given)
    {
        foreach (var line in box.Rewards.Where(line => line.Prob == BoxesTemplate.Certain))
            Give(player, line.NameConditionalRef, given);

        // One roll serves all uncertain lines, so at most one of them is given. With probabilities
        // of 30 and 50, a roll of 45 falls to 15 at the first line and to -35 at the second, which
        // is given. A roll of 80 or more gives neither.
        var roll = random.GetRandom(BoxesTemplate.Certain);
        foreach (var line in box.Rewards.Where(line => line.Prob != BoxesTemplate.Certain))
        {
            roll -= line.Prob;
            if (roll >= 0)
                continue;

            Give(player, line.NameConditionalRef, given);
            return;
        }
    }

    /// <summary>Goods, quests, stars and roads name either a reward or a box.</summary>
    public void Give(Player player, RewardsTemplate reward, BoxesTemplate box, Rewards given)
    {
        // The reward has precedence; the box is looked at only when the reward is invalid.
        if (!reward.IsInvalid())
            Give(player, reward, given);
        else
            GiveBox(player, box, given);
    }

    public void Give(Player player, RewardsTemplate reward, Rewards given)
    {
        // The + 1 is there so that ValueMax itself can come up. Skills, skins and premium use up a
        // draw too, though they ignore the number.
        var amount = random.GetRandom(reward.ValueMin, reward.ValueMax + 1);
        switch (reward.RewardType)
        {
            case RewardType.Gold:
                player.Resources.Gold += amount;
                // Added, not set, because a box may hold several lines of gold: 100 and 50 must
                // reach the client as 150.
                given.Gold += amount;
                break;
            case RewardType.Cash:
                player.Resources.Cash += amount;
                given.Cash += amount;
                break;
            case RewardType.CardOfPve:
                player.Resources.PveCards += amount;
                given.CardOfPve += amount;
                break;
            case RewardType.CharacterExp:
                GivePieces(player, reward.CharacterConditionalRef.Id, amount, given);
                break;
            case RewardType.CharacterExpOfTier:
                // Any playable hero of the tier may come up, owned or not, unlike with the skills
                // and skins of a tier, which go through Receivers.
                GivePieces(player, Pick(Playable(reward.CharacterTier)).Id, amount, given);
                break;
            case RewardType.FirstHeroExp:
                GivePieces(player, FirstHeroOf(player).Id, amount, given);
                break;
            case RewardType.CharacterSkill:
                GiveSkill(player, reward, [reward.CharacterConditionalRef], _ => true, given);
                break;
            case RewardType.CharacterSkillOfTier:
                GiveSkill(player, reward, Receivers(player, reward.CharacterTier), _ => true, given);
                break;
            case RewardType.CharacterPassiveSkillOfTier:
                GiveSkill(player, reward, Receivers(player, reward.CharacterTier), skill => skill.Type == SkillType.Passive, given);
                break;
            case RewardType.CharacterSkillSpecific:
                GiveSkill(player, reward, [reward.CharacterConditionalRef], skill => skill.Id == reward.SkillConditionalRef.Id, given);
                break;
            case RewardType.CharacterSkin:
            case RewardType.CharacterSkinSpecific:
                GiveSkin(player, reward, skin => skin.Id == reward.SkinConditionalRef.Id, given);
                break;
            case RewardType.CharacterSkinOfTier:
                // Fixed before the search, while the player's heroes are still unchanged.
                var wearers = Receivers(player, reward.CharacterTier);
                GiveSkin(player, reward, skin => wearers.Contains(skin.CharacterRef), given);
                break;
            case RewardType.FirstHeroSkin:
                GiveSkin(player, reward, skin => skin.CharacterRef.Id == FirstHeroOf(player).Id, given);
                break;
            case RewardType.Premium:
                GivePremium(player, given);
                break;
            default:
                // The player gets nothing and the caller is not told; a new reward type needs a
                // case above.
                Log.Error($"reward {reward.StringId} of kind {reward.RewardType} cannot be given");
                break;
        }
    }

    public void GivePieces(Player player, int heroId, int pieces, Rewards given)
    {
        // Even a single piece brings the hero itself when the player has none.
        FindOrAddHero(player, heroId, given).EarnedExp += pieces;
        given.CharacterRewardDatas.Add(new CharacterRewardData { TemplateId = heroId, Exp = pieces });
    }

    /// <summary>Whether the player could still get this skin.</summary>
    public static bool LacksSkin(Player player, SkinsTemplate skin) =>
        !skin.IsInvalid() && !skin.IsDefault && player.FindHero(skin.CharacterRef.Id)?.Skins.Exists(owned => owned.TemplateId == skin.Id) != true;

    /// <summary>
    /// Parts of a second are cut off, so 0.9 seconds count as 0, which GivePremium and
    /// TrophyRoads.Take read as no premium.
    /// </summary>
    public int PremiumSecondsLeft(Player player) =>
        (int)Math.Max(0, (player.PremiumUntil - clock.GetUtcNow()).TotalSeconds);

    private void GiveSkill(Player player, RewardsTemplate reward, IEnumerable<CharactersTemplate> heroes, Func<SkillsTemplate, bool> isWanted, Rewards given)
    {
        // Collects pairs of hero and skill, each equally likely to be picked. If one hero lacks
        // three skills and another lacks one, the first is chosen three times out of four.
        var lacking = heroes.SelectMany(hero => hero.Skills
                .Where(skill => !skill.IsInvalid() && isWanted(skill) && !Knows(player, hero, skill))
                .Select(skill => (Hero: hero.Id, Skill: skill.Id)))
            .ToArray();
        if (lacking.Length == 0)
        {
            GiveSpare(player, reward, given);
            return;
        }

        var (heroId, skillId) = Pick(lacking);
        // A hero added here already has its default skills. Knows leaves those out beforehand, so
        // the new skill does not double one of them.
        FindOrAddHero(player, heroId, given).Skills.Add(new CharacterSkill(skillId, false));
        given.CharacterRewardDatas.Add(new CharacterRewardData { TemplateId = heroId, AcquiredSkill = skillId });
    }

    private void GiveSkin(Player player, RewardsTemplate reward, Func<SkinsTemplate, bool> isWanted, Rewards given)
    {
        // LacksSkin also holds for heroes the player does not own, so the pick may bring a new
        // hero with the skin.
        var lacking = TemplateContainer<SkinsTemplate>.Find(skin => isWanted(skin) && LacksSkin(player, skin));
        if (lacking.Length == 0)
        {
            GiveSpare(player, reward, given);
            return;
        }

        var skin = Pick(lacking);
        FindOrAddHero(player, skin.CharacterRef.Id, given).Skins.Add(new Skin(skin.Id, false));
        given.CharacterRewardDatas.Add(new CharacterRewardData { TemplateId = skin.CharacterRef.Id, AcquiredSkin = skin.Id });
    }

    /// <summary>Something else for a player who has it all. The marked entry makes the client say so.</summary>
    private void GiveSpare(Player player, RewardsTemplate reward, Rewards given)
    {
        var hero = reward.CharacterConditionalRef;
        // A reward that names a hero takes the tier from that hero, others carry it themselves.
        // Together with the reward type it selects the row of the spare table.
        var tier = hero.IsInvalid() ? reward.CharacterTier : hero.Tier;
        var spare = TemplateContainer<SpareRewardsTemplate>.Find(spare => spare.RewardType == reward.RewardType && spare.Tier == tier);
        if (spare.Length == 0)
        {
            Log.Error($"no spare reward for {reward.StringId}");
            return;
        }

        // The entry carries the mark only, and borrows the first hero as its id, so the player
        // must own at least one.
        given.CharacterRewardDatas.Add(new CharacterRewardData { TemplateId = player.Heroes[0].TemplateId, GivenSpareRewardOfSkill = true });
        // Goes through Give again: a spare of gold ends there, while a skill as spare may come
        // back here if the player has that too.
        Give(player, spare[0].RewardsRef, given);
    }

    private void GivePremium(Player player, Rewards given)
    {
        // A new term starts now with no length, so that the extension below serves both cases. A
        // running pass is lengthened and keeps the time that is left.
        if (PremiumSecondsLeft(player) == 0)
        {
            player.Passes.Add(new Term());
            player.Passes[^1].Begin(clock.GetUtcNow(), TimeSpan.Zero);
        }

        player.Passes[^1].Extend(TimeSpan.FromSeconds(Consts.PremiumValidSeconds));
        given.UpdatedPremiumLeftSeconds = PremiumSecondsLeft(player);
        // One premium counts for all five roads, so all five marks are set together.
        given.UpdatedBattlePass = given.UpdatedBattlePassPve =
            given.UpdatedBattlePassPveScarecrow = given.UpdatedBattlePassPveDragon = given.UpdatedBattlePassPveGolem = 1;
    }

    private static CharacterUpgradedData FindOrAddHero(Player player, int heroId, Rewards given)
    {
        if (player.FindHero(heroId) is { } owned)
            return owned;

        var hero = NewPlayers.MakeHero(heroId);
        player.Heroes.Add(hero);

        // The deck editor only swaps heroes, so that a page with free places has to be filled here.
        var free = player.Decks[0].Characters.IndexOf(-1);
        // In the deck -1 marks a free place, whereas a negative result of IndexOf means there is
        // none; the deck then stays as it is.
        if (free >= 0)
        {
            player.Decks[0].Characters[free] = heroId;
            given.UpdatedDeckInfo = player.Decks[0];
        }

        return hero;
    }

    /// <summary>
    /// For a hero not owned yet, the default skills count as known, because the hero would bring
    /// them along.
    /// </summary>
    private static bool Knows(Player player, CharactersTemplate hero, SkillsTemplate skill) =>
        player.FindHero(hero.Id) is { } owned
            ? owned.Skills.Exists(known => known.TemplateId == skill.Id)
            : hero.Skill.Exists(entry => entry.Default && entry.NameConditionalRef.Id == skill.Id);

    /// <summary>
    /// An id of 0 means that no first hero is set, and the first in the list stands in. That needs
    /// a player with at least one hero.
    /// </summary>
    private static CharactersTemplate FirstHeroOf(Player player) =>
        TemplateContainer<CharactersTemplate>.Find(player.FirstHeroId == 0 ? player.Heroes[0].TemplateId : player.FirstHeroId);

    private static CharactersTemplate[] Playable(int tier) =>
        TemplateContainer<CharactersTemplate>.Find(hero => hero.IsPlayableCharacter && hero.Tier == tier);

    /// <summary>For whom a skill or a skin is: the player's own heroes. Who has none as rare gets one who brings it along.</summary>
    private static CharactersTemplate[] Receivers(Player player, int tier) =>
        Array.FindAll(Playable(tier), hero => player.FindHero(hero.Id) is not null) is { Length: > 0 } owned ? owned : Playable(tier);

    /// <summary>
    /// The array must not be empty. GiveSkill and GiveSkin check this before; for a tier, the table
    /// must have a playable hero.
    /// </summary>
    private T Pick<T>(T[] candidates) => candidates[random.GetRandom(candidates.Length)];
}
