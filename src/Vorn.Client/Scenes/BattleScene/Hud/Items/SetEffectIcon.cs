/*
 * Draws one race or material set as a small clickable icon with the count of its items and the
 * needs of its steps. SetRaceTypeOrMaterialType comes first: it picks the pictures and works out
 * ReachedMatchCount. The caller then lights the icon with ActiveSetEffectInvoke or dims it with
 * SetDisabled, as neither follows from the count by itself. GetLevels and GetSymbol are static, so
 * PopupSetEffectDetail uses the same steps and symbol.
 */
using System.Globalization;
using ClientDataContainer;
using GameContents.Battle.Items;
using MorvelUtils.Log;
using SkiaSharp;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Motion;
using Vorn.Engine.Widgets;

namespace Vorn.Client.Scenes.BattleScene.Hud;

/// <summary>One set that the hero has begun: how many of its items are worn, and how many each step needs.</summary>
public sealed class SetEffectIcon : Node
{
    private const byte HalfSeen = 0x80;

    private readonly Picture activeFrame = new Picture().Stretched();
    private readonly Picture frame = new Picture().Stretched();
    private readonly Picture effectIcon = new Picture().At(6, 6, 31, 31);
    private readonly Label countText = new(Texts.Value.Centred);
    private readonly Label levelSetEffectText = new(Texts.Caption.Centred);
    /// <summary>
    /// Both types start as Max, so until a set is given the getters answer none.
    /// </summary>
    private RaceType raceType = RaceType.Max;
    private MaterialType materialType = MaterialType.Max;
    private Action<SetEffectIcon>? onClickedIconCallback;

    public SetEffectIcon()
    {
        this.Sized(64, 60);
        Add([frame, activeFrame, effectIcon, countText.At(38, 4, 24, 34), levelSetEffectText.At(3, 34, 58, 24)]);
        // The callback is looked up at the click, so it may be set or replaced after construction;
        // without one a click does nothing.
        Pointer.Clicked = _ => onClickedIconCallback?.Invoke(this);
    }

    /// <summary>How many items the reached step needs; 0 below the first.</summary>
    public int ReachedMatchCount { get; private set; }

    public RaceType GetRaceType() => raceType;

    public MaterialType GetMaterialType() => materialType;

    public void SetOnClickedCallback(Action<SetEffectIcon> callback) => onClickedIconCallback = callback;

    /// <summary>One of the two types is <c>Max</c>, which stands for none.</summary>
    public void SetRaceTypeOrMaterialType(RaceType race, MaterialType material, int matchCount, Constants.ObjectPosition objectPosition)
    {
        // With no set named there is nothing to look up, so the icon keeps what it showed before.
        if (race == RaceType.Max && material == MaterialType.Max)
        {
            Log.Error($"Why did you call this? raceType : {race}, materialType : {material}");
            return;
        }

        (raceType, materialType) = (race, material);
        var levels = GetLevels(race, material);
        effectIcon.Sprite = GetSymbol(race, material);
        // With steps of 2, 4 and 6 and 5 items this becomes 4, while countText still shows 5 and
        // the line below "2/4/6".
        ReachedMatchCount = ItemInfoForBattle.GetActiveMatchLevel(levels, matchCount).MatchCount;
        var name = objectPosition switch
        {
            Constants.ObjectPosition.Left => "Base_SetSkill01",
            Constants.ObjectPosition.Center => "Base_SetSkill02",
            Constants.ObjectPosition.Right => "Base_SetSkill03",
            _ => "",
        };
        frame.Sprite = AtlasControl.GetFrame(name);
        // The lit frame has a picture for each reached step, named by its count, such as
        // "Base_SetSkill02_Set_4". Below the first step there is none to ask for, so the sprite is
        // left as it was.
        if (ReachedMatchCount > 0)
            activeFrame.Sprite = AtlasControl.GetFrame($"{name}_Set_{ReachedMatchCount}");
        countText.Text = matchCount.ToString(CultureInfo.InvariantCulture);
        levelSetEffectText.Text = string.Join('/', levels.Select(static level => level.MatchCount));
    }

    /// <summary>Lowest step first.</summary>
    public static ItemSetInfo[] GetLevels(RaceType race, MaterialType material) =>
        [.. (race != RaceType.Max ? ItemInfoForBattle.RaceSetLevelChecker[(int)race] : ItemInfoForBattle.MaterialSetLevelChecker[(int)material]).OrderBy(static level => level.Level)];

    public static Engine.Pictures.Sprite? GetSymbol(RaceType race, MaterialType material) =>
        race != RaceType.Max ? AtlasControl.GetSetEffectIcon(race) : AtlasControl.GetSetEffectIcon(material);

    /// <param name="isNew">The player should see that something was reached.</param>
    public void ActiveSetEffectInvoke(bool isNew)
    {
        activeFrame.Active = true;
        // Takes back the muted colour that SetDisabled gives the count.
        countText.Style = Texts.Value.Centred;
        if (!isNew)
            return;

        // 32, 30 is the middle of the 64 by 60 icon, so the light bursts from its centre.
        var light = new SlotEffect(SlotEffect.Combine).At(32, 30);
        Add(light);
        light.Play();
        // The icon jumps to 1.3 at once and springs back to 1 in 0.3 seconds of unscaled time;
        // OutBack carries it slightly past 1 before it settles.
        Scale = new(1.3f);
        this.Play(this.ScaleTo(1, 0.3f, Ease.OutBack), unscaled: true);
    }

    public void SetDisabled()
    {
        activeFrame.Active = false;
        // Halves the symbol's opacity (0x80 is 128 of 255) without changing its colours.
        effectIcon.Tint = SKColors.White.WithAlpha(HalfSeen);
        countText.Style = countText.Style.Coloured(Colours.Muted);
        levelSetEffectText.Style = levelSetEffectText.Style.Coloured(Colours.Muted);
    }
}
