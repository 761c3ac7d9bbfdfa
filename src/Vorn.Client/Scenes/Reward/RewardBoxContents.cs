/*
 * Lists what a chest can give, one row for each possible reward. SetupRewardList looks the chest
 * up, and for each line GetRewardBoxInformation words the title while CandidatesOf finds the
 * heroes or skins to show beneath it. Each RewardBoxList works out its own height from the number
 * of its faces, and ContentHeight adds these up, so that the owner can fit its window once the
 * list is set up.
 */
using System.Globalization;
using ClientDataContainer;
using MorvelUtils.Log;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The lines of a chest: what each gives and how likely, and whom it can be for.</summary>
public sealed class RewardBoxContents : ScrollArea
{
    private const float Gap = 12;

    /// <summary>The room that all lines need.</summary>
    public float ContentHeight { get; private set; }

    public RewardBoxContents() => FadesInto = new(0xf7, 0xe6, 0xc6);

    /// <summary>Empty for a chest that the game doesn't know.</summary>
    public void SetupRewardList(string box)
    {
        foreach (var old in Content.Children.ToArray())
            old.Destroy();
        // The same area serves one chest after another, so the scroll position and the height
        // start again from zero.
        Offset = 0;
        ContentHeight = 0;
        // Lines whose reward can't be resolved are left out, since both title and faces are read
        // from it.
        foreach (var line in TemplateContainer<BoxesTemplate>.Find(box).Rewards.Where(static line => !line.NameConditionalRef.IsInvalid()))
        {
            var row = new RewardBoxList(GetRewardBoxInformation(line), CandidatesOf(line.NameConditionalRef)) { Y = ContentHeight };
            Add(row);
            // The gap is counted after the last row too: three rows without faces make 3 * (64 +
            // 12) = 228.
            ContentHeight += row.Height + Gap;
        }
    }

    private static string GetRewardBoxInformation(BoxesTemplate.CRewards line)
    {
        var reward = line.NameConditionalRef;
        var chance = GetProbability(line.Prob);
        // Rewards for one particular hero are worded first, with the hero's name. Here and below,
        // default means that the type isn't among those handled.
        var hero = reward.RewardType switch
        {
            RewardType.CharacterExp => Message.CharacterPieceAmountProperty,
            RewardType.CharacterSkill or RewardType.CharacterSkillSpecific => Message.CharacterSkillAmountProperty,
            RewardType.CharacterSkin or RewardType.CharacterSkinSpecific => Message.CharacterSkinAmountProperty,
            _ => default,
        };
        if (hero != default)
            return StringsHelper.GetMessage(hero, reward.CharacterConditionalRef.NameRef.Get(), reward.ValueMax, chance);

        // The message is that of the lowest tier, and the tier is added to it further down. Gold,
        // gems and the first hero's skin have tier 0 and so keep their message as it is.
        var (first, tier) = reward.RewardType switch
        {
            RewardType.CharacterExpOfTier => (Message.NormalPiece, reward.CharacterTier),
            RewardType.CharacterSkillOfTier or RewardType.CharacterPassiveSkillOfTier => (Message.NormalSkill, reward.CharacterTier),
            RewardType.CharacterSkinOfTier => (Message.NormalSkin, reward.CharacterTier),
            RewardType.FirstHeroSkin => (Message.NormalSkin, 0),
            RewardType.Gold => (Message.GoldReward, 0),
            RewardType.Cash => (Message.GemReward, 0),
            _ => (default, 0),
        };
        // A tier outside 0 to 3 would reach past the four messages into unrelated ones. The row is
        // still made, only with an empty title.
        if (first == default || tier is < 0 or > 3)
        {
            Log.Error($"[RewardControl] GetRewardBoxInformation() RewardBox : {line.Name} Type : {reward.RewardType}");
            return "";
        }

        // A piece of tier 2, for example, takes the second message after NormalPiece.
        return StringsHelper.GetMessage(first + tier, MainControl.ParseProperty(reward.ValueMax), chance); // the four tiers follow each other
    }

    /// <param name="probability">Of 10000. Up to one in a hundred every digit counts.</param>
    public static string GetProbability(int probability) => probability <= 100
        ? (probability / 100m).ToString("0.###", CultureInfo.InvariantCulture)
        : decimal.Round(probability / 100m, MidpointRounding.ToEven).ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Types that aren't listed, such as gold, have no faces, and their row stays a single low
    /// line.
    /// </summary>
    private static IEnumerable<(string Picture, string Name)> CandidatesOf(RewardsTemplate reward) => reward.RewardType switch
    {
        RewardType.CharacterExp or RewardType.CharacterSkill or RewardType.CharacterSkillSpecific => [Face(reward.CharacterConditionalRef)],
        RewardType.CharacterExpOfTier or RewardType.CharacterSkillOfTier or RewardType.CharacterPassiveSkillOfTier =>
            HeroesOf(reward.CharacterTier).Select(Face),
        RewardType.CharacterSkinOfTier => SkinsOf(reward.CharacterTier, reward.SkinTier),
        RewardType.FirstHeroSkin => SkinsOf(0, reward.SkinTier),
        _ => [],
    };

    private static CharactersTemplate[] HeroesOf(int tier) => TemplateContainer<CharactersTemplate>.Find(hero => hero.IsPlayableCharacter && hero.Tier == tier);

    /// <summary>
    /// Goes through all skins once for each hero of the tier. A default skin is never a candidate.
    /// </summary>
    private static IEnumerable<(string, string)> SkinsOf(int heroTier, int skinTier) =>
        from hero in HeroesOf(heroTier)
        from skin in TemplateContainer<SkinsTemplate>.Values
        where skin.Character == hero.StringId && !skin.IsDefault && skin.Tier == skinTier
        select (skin.StringId, skin.NameRef.Get());

    private static (string, string) Face(CharactersTemplate hero) => (hero.StringId, hero.NameRef.Get());
}

/// <summary>One line of a chest, as high as its faces need.</summary>
public sealed class RewardBoxList : Node
{
    private const int Columns = 8;
    private const float LineHeight = 146;

    public RewardBoxList(string title, IEnumerable<(string Picture, string Name)> candidates)
    {
        var faces = candidates.ToList();
        // Rounded up: eight faces need one line, nine need two, none needs none.
        var lines = (faces.Count + Columns - 1) / Columns;
        // Nine faces make 50 + 2 * 146 = 342; a title alone gets 64.
        Size = new(880, lines == 0 ? 64 : 50 + lines * LineHeight);
        Add(Pieces.LightRow(0, 0, 880, Height));
        Add(new Label(Texts.Ink.Sized(24), title).At(24, 9, 832, 40));
        for (var i = 0; i < faces.Count; i++)
        {
            // Face 8 is the first of the second line, at x 24 and y 196. The eighth column begins
            // at 766 and ends at 854, within the width of 880.
            var (x, y) = (24 + i % Columns * 106, 50 + i / Columns * LineHeight);
            Add(new Picture(AtlasControl.GetCommonIcon(AtlasControl.PIECE + faces[i].Picture)).At(x, y, 88, 88));
            Add(new Label(Texts.InkHint.Centred.Wrapped, faces[i].Name).At(x - 8, y + 86, 104, 50));
        }
    }
}
