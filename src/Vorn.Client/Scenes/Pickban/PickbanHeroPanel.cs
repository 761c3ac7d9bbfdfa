/*
 * Shows the player's hero, a bar with either its skills or the rest of the deck, and the dice. The
 * constructor builds the nodes and ends with MakePlayerSelectCharacter, which runs again for a new
 * hero: it picks the hero's record, takes it out of the remaining deck and redraws figure and
 * icons. ThrowDice raises a flag that CatchDice lowers, and CanThrowDice looks at that flag and at
 * the running tween. AnimationMotion plays a random equipped skill with the animation handler that
 * ShowFigure left behind.
 */
using System.Globalization;
using ClientDataContainer;
using MorvelUtils.Log;
using MorvelUtils.Math;
using Protocol.ClientAndGame.SharedDataModels;
using Protocol.GameWebAndClient;
using Vorn.Client.Scenes.BattleScene.Field;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Client.Utils;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Puppets;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The player's own hero with its skills, what the deck still holds, and the dice that bring another hero.</summary>
public sealed class PickbanHeroPanel : Node
{
    private const float IconSize = 96;
    private const float IconGap = 12;
    private const float Ground = 540;
    private const float FigureScale = 0.86f;

    private readonly PuppetNode selectCharacter = new PuppetNode("Fighter") { Scale = new(FigureScale) }.At(650, Ground);
    private readonly Label selectHeroName = new Label(Texts.Outlined.Centred.Sized(24)).At(548, 100, 204, 46);
    private readonly Row gridLayoutGroupSkill = new Row(IconGap).At(34, 592);
    private readonly Row gridLayoutGroupDeck = new Row(IconGap).At(34, 592).Hidden();
    private readonly Button deckButton = new Button(Looks.Blue) { Icon = Pieces.Icon("deck", 64), IsIconAbove = true }.At(704, 576, 208, 128).Named("Deck");
    private readonly Picture dice = Pieces.Icon("dice", 96).At(16, 8);
    private readonly Label diceText = new Label(Texts.MainButton).At(112, 0, 128, 112);
    private readonly Label diceCountText = new Label(Texts.MainButton.Coloured(Colours.Gold)).Stretched();

    /// <summary>
    /// Starts as a copy of Decks and loses each hero that becomes the current one; nothing puts one
    /// back. It must be a copy, since Owns still has to find those heroes in Decks.
    /// </summary>
    private readonly List<CharacterUpgradedData> userDecks;
    private readonly bool canRoll;
    /// <summary>
    /// Null until ShowFigure has found a skin for the first time.
    /// </summary>
    private SpineAnimationHandler? spineAnimationHandler;
    private Tween? diceThrow;
    /// <summary>
    /// Set from the throw until CatchDice; diceThrow covers the movement, which may end earlier or
    /// later than that.
    /// </summary>
    private bool isThrown;

    public PickbanHeroPanel(PlayerGameData own)
    {
        this.Stretched();
        (Decks, userDecks, canRoll, CharacterUpgradedData) = (own.Decks, [.. own.Decks], own.IsPossibleRollTheDice, own.CharacterUpgradedData);
        diceText.Text = StringsHelper.GetMessage(Message.Dice);
        var count = new ColourBox(Colours.Well, 12).At(248, 28, 60, 54);
        count.Add(diceCountText);
        DiceButton.Add([dice, diceText, count]);
        deckButton.Clicked += () =>
        {
            SoundManager.PlayClickLevel2();
            OnChangeSkillAndDeckLayer();
        };
        Add([
            selectCharacter, Pieces.Strip(540, 100, 220, 48), selectHeroName, new Picture(Pieces.Ui("bar-screen")) { BlocksPointer = true }.At(0, 560, Game.SurfaceWidth, 160),
            Pieces.Well(16, 576, 672, 128), gridLayoutGroupSkill, gridLayoutGroupDeck, deckButton, DiceButton,
        ]);
        ShowLayer(isDeck: false);
        // Comes last because it reads Decks, userDecks and canRoll, which are set above.
        MakePlayerSelectCharacter(own.CharacterUpgradedData.TemplateId, own.RemainDice);
    }

    public Button DiceButton { get; } = new Button(Looks.Gold).At(928, 576, 336, 128).Named("Dice");

    /// <summary>All heroes that the player has brought.</summary>
    public List<CharacterUpgradedData> Decks { get; }

    /// <summary>The hero that the player would fight with now.</summary>
    public CharacterUpgradedData CharacterUpgradedData { get; set; }

    public int RemainDice { get; private set; }

    /// <summary>Not while they are still in the air: nobody has seen yet who comes.</summary>
    public bool CanThrowDice => DiceButton.Enabled && !isThrown && diceThrow is not { IsPlaying: true };

    /// <summary>
    /// Heroes that have already been played count too, because it looks in Decks and not in
    /// userDecks.
    /// </summary>
    public bool Owns(int heroId) => Decks.Exists(hero => hero.TemplateId == heroId);

    /// <summary>Of several that claim to be worn it is the last one here.</summary>
    public static int GetEquippedSkin(CharacterUpgradedData? hero) => hero?.Skins.FindLast(static skin => skin.Equipped)?.TemplateId ?? SkinControl.NoSkin;

    /// <summary>
    /// Redraws everything that depends on the hero or on the dice count. It also serves when the
    /// hero stays the same, as in the constructor.
    /// </summary>
    public void MakePlayerSelectCharacter(int templateId, int remainDice)
    {
        RemainDice = remainDice;
        // When Decks has no hero with this id, CharacterUpgradedData stays as it was. A caller
        // that brings a hero from outside the deck must therefore set it first, as the exchange in
        // PickbanScene does.
        if (Decks.Find(owned => owned.TemplateId == templateId) is { } found)
            CharacterUpgradedData = found;
        // If a deck of five includes the first hero, four are left after the first call and three
        // after another hero from it. Removing one that isn't in the list changes nothing.
        userDecks.Remove(CharacterUpgradedData);

        var hero = TemplateContainer<CharactersTemplate>.Find(templateId);
        if (hero.IsInvalid())
            Log.Error($"Make Player SelectCharacter character template invalidate! character id : {templateId}");
        ShowFigure(hero);
        ShowIcons();
        // Only a count of zero turns the button off here; when canRoll is false it stays off
        // whatever the count.
        DiceButton.Enabled = canRoll && remainDice != 0;
        diceCountText.Text = remainDice.ToString(CultureInfo.InvariantCulture);
        selectHeroName.Text = string.Create(CultureInfo.InvariantCulture, $"{CharacterStatHelper.Instance.GetExternalLevel(CharacterUpgradedData)} {hero.NameRef.Get()}");
    }

    private void ShowFigure(CharactersTemplate hero)
    {
        // Without a skin the figure and its animation handler both stay those of the hero before,
        // so the two still fit together.
        if (SkinsManager.Instance.GetSkinsTemplate(hero.Id, GetEquippedSkin(CharacterUpgradedData)) is not { } skin)
            return;

        var puppet = selectCharacter.Puppet = new Puppet(skin.SkeletonName, skin.SkinName);
        spineAnimationHandler = new SpineAnimationHandler();
        spineAnimationHandler.Initialize(TemplateContainer<CharactersSkillAnimationTemplate>.Find(hero.Id), puppet);
        puppet.Track.Set(spineAnimationHandler.GetAnimation(AnimationState.Idle), loops: true);
        // The figure starts at 480 and drops to 540 in 0.3 seconds. InQuad begins slowly and ends
        // fast, like a fall.
        selectCharacter.Y = Ground - 60;
        selectCharacter.Play(selectCharacter.MoveTo(selectCharacter.X, Ground, 0.3f, Ease.InQuad), unscaled: true);
    }

    private void ShowIcons()
    {
        // The icons are copied to an array first, so that destroying them can't disturb the walk
        // over Children. Both rows are filled anew whichever is visible, and so switching between
        // them needs no redraw.
        foreach (var icon in gridLayoutGroupSkill.Children.Concat(gridLayoutGroupDeck.Children).ToArray())
            icon.Destroy();
        foreach (var hero in userDecks)
        {
            if (SkinsManager.Instance.GetSkinsTemplate(hero.TemplateId, GetEquippedSkin(hero)) is not { } skin)
                continue;

            var icon = new PickbanSkillAndDeckIcon(IconSize);
            icon.SetDeckCharacter(skin);
            gridLayoutGroupDeck.Add(icon);
        }

        foreach (var skill in new CharacterData(CharacterUpgradedData).Skills)
        {
            var icon = new PickbanSkillAndDeckIcon(IconSize);
            icon.SetSkillIcon(TemplateContainer<SkillsTemplate>.Find(skill.TemplateId));
            gridLayoutGroupSkill.Add(icon);
        }
    }

    /// <summary>
    /// Skills that are active now mean that the deck is wanted next, so each call swaps the two
    /// rows.
    /// </summary>
    public void OnChangeSkillAndDeckLayer() => ShowLayer(gridLayoutGroupSkill.Active);

    private void ShowLayer(bool isDeck)
    {
        gridLayoutGroupSkill.Active = !isDeck;
        gridLayoutGroupDeck.Active = isDeck;
        // The button names the row that a click would bring, not the one that is showing.
        deckButton.Text = StringsHelper.GetMessage(isDeck ? Message.SkillCheck : Message.DeckCheck);
    }

    /// <summary>The hero shows one of its skills.</summary>
    /// <returns>False when it has none to show.</returns>
    public bool AnimationMotion()
    {
        var hero = TemplateContainer<CharactersTemplate>.Find(CharacterUpgradedData.TemplateId);
        if (hero.IsInvalid())
        {
            Log.Error($"character is invalid! template id : {CharacterUpgradedData.TemplateId}");
            return true; // or the log would have it from every frame
        }

        // Skills that aren't worn, and entries with the template id -1, are left out of the draw.
        var equipped = CharacterUpgradedData.Skills.FindAll(static skill => skill.Equipped && skill.TemplateId != -1);
        if (equipped.Count == 0 || spineAnimationHandler is null)
            return false;

        var skill = TemplateContainer<SkillsTemplate>.Find(equipped[new RandomGenerator().GetIndexRange(equipped.Count)].TemplateId);
        // The skill's place in the hero's list is cast to SkillAnimation, so the order of that
        // enum has to match the order of the list. The third entry, for example, has index 2 and
        // becomes (SkillAnimation)2; a skill that isn't in the list gives -1.
        var slot = hero.Skill.FindIndex(entry => entry.Name == skill.StringId);
        // The list pattern also fails on null and on an empty list, so first surely exists below.
        if (slot < 0 || spineAnimationHandler.GetSkillAnimations((SkillAnimation)slot) is not [var first, ..] animations)
            return false;

        var track = selectCharacter.Puppet.Track;
        // The first part is set on the track at once and the others are queued with their own
        // delays. Idle is queued last, so that the hero goes back to standing.
        track.Set(first.Animation);
        foreach (var part in animations.Skip(1))
            track.Queue(part.Animation, loops: true, part.Delay);
        track.Queue(spineAnimationHandler.GetAnimation(AnimationState.Idle), loops: true);
        return true;
    }

    /// <summary>The game server has said what they brought.</summary>
    public void CatchDice() => isThrown = false;

    /// <summary>
    /// Doesn't check whether a throw is allowed; the caller asks CanThrowDice first.
    /// </summary>
    public void ThrowDice()
    {
        isThrown = true;
        // Makes the dice turn about their middle and not about a corner.
        dice.Pivot = new(0.5f);
        // The four turns take 0.4 seconds together and end at 0 degrees. An answer after 0.1
        // seconds therefore doesn't allow the next throw yet.
        diceThrow = dice.Play(Clip.Sequence(dice.TurnTo(-24, 0.08f), dice.TurnTo(24, 0.12f), dice.TurnTo(-16, 0.1f), dice.TurnTo(0, 0.1f)), unscaled: true);
    }
}
