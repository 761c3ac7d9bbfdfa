/*
 * Plays effects and music through two players and keeps their volumes in step with the settings.
 * The volumes are functions that the settings can replace. A change is only marked by
 * SoundVolumeChanged or BackgroundMusicVolumeChanged, and the player's Step carries it out when
 * EveryFrame runs next. SoundPlayer remembers each source it has handed out so that a change
 * reaches them all, while MusicPlayer has just one track at a time.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Engine.Sound;

namespace Vorn.Client;

/// <summary>All sound of the game: one player for effects, one for music. New volumes hold from the next frame on.</summary>
public sealed class SoundManager : JinterSingletonWithComponent<SoundManager>
{
    /// <summary>
    /// Its constructor runs while the manager is still being made, and already asks for a volume.
    /// That works because SoundVolume is static; nothing in there may go through Instance.
    /// </summary>
    public SoundPlayer SoundPlayer { get; } = new();

    public MusicPlayer MusicPlayer { get; } = new();

    /// <summary>0 to 1; the settings keep it.</summary>
    [ProgramWide]
    public static Func<float> SoundVolume { get; set; } = static () => 0.5f;

    /// <summary>
    /// Asked again each time a volume is applied. Replacing the function, or changing what it
    /// returns, reaches music that is already playing only after BackgroundMusicVolumeChanged.
    /// </summary>
    [ProgramWide]
    public static Func<float> BackgroundMusicVolume { get; set; } = static () => 0.5f;

    public static void SoundVolumeChanged() => Instance.SoundPlayer.SetVolumeChanged();

    public static void BackgroundMusicVolumeChanged() => Instance.MusicPlayer.SetVolumeChanged();

    /// <summary>A button that opens something.</summary>
    public static void PlayClickLevel1() => Instance.SoundPlayer.PlayClickLevel1();

    /// <summary>A button that confirms or closes.</summary>
    public static void PlayClickLevel2() => Instance.SoundPlayer.PlayClickLevel2();

    /// <summary>What a button does, with the sound of <see cref="PlayClickLevel1"/>.</summary>
    public static Action WithClickLevel1(Action action) => PlayClickLevel1 + action;

    /// <summary>What a button does, with the sound of <see cref="PlayClickLevel2"/>.</summary>
    public static Action WithClickLevel2(Action action) => PlayClickLevel2 + action;

    protected override void EveryFrame()
    {
        SoundPlayer.Step();
        MusicPlayer.Step();
    }
}

public sealed class SoundPlayer
{
    /// <summary>
    /// Max stands one past the last value, so the ultimates are the values from 1 to Max - 1.
    /// </summary>
    private const int UltimateCount = (int)PrepareSound.Max;

    /// <summary>
    /// Each source that Keep has handed out, once. Step goes through it, so a source fetched past
    /// Keep would miss later volume changes.
    /// </summary>
    private readonly List<AudioSource> all = [];
    /// <summary>
    /// Starts as true so that the first Step sets all volumes anew, in case SoundVolume was
    /// replaced after the constructor had used it.
    /// </summary>
    private bool volumeChanged = true;

    public SoundPlayer()
    {
        // The properties look their source up at each access, so this setting lasts only as long
        // as Audio.GetSound gives the same source for the same name.
        Victory.MusicBelow = Defeat.MusicBelow = 0;

        // The first sound also stands in for values that name none.
        HitSounds =
        [
            Effect("Smash"), Effect("Axe"), Effect("Blizzard"), Effect("Bow"), Effect("Claw"), Effect("Curse"), Effect("Dance"), Effect("Firebolt"),
            Effect("HeavySmash"), Effect("IceBolt"), Effect("Inquisitor"), Effect("MagicArrow"), Effect("Meteor"), Effect("Slash"), Effect("Smash"),
            Effect("SoftMagic"), Effect("Stab"), Effect("ThrowingKnife"), Effect("Buff"), Effect("Heal"),
        ];
        // Smash stands in the list twice, at 0 and 14, and simply gets the same value twice.
        foreach (var hit in HitSounds)
            hit.SpeedVariation = 0.04f;
        // The picture of the enum is the list: value 1 lands at index 0, and the file's name is
        // the value's name without "Ultimate". Renaming a value therefore changes which file is
        // asked for. If Max were 5, Range(1, 4) would give the values 1, 2, 3 and 4.
        Ultimates = [.. Enumerable.Range(1, UltimateCount - 1).Select(value => Keep("ultimates", ((PrepareSound)value).ToString().Replace("Ultimate", "")))];
        foreach (var ultimate in Ultimates)
            ultimate.MusicBelow = 0.63f; // 4 dB softer
    }

    /// <summary>
    /// The index is the number of the HitSound value, so the order must follow that enum and each
    /// value below Max needs its entry.
    /// </summary>
    public IReadOnlyList<AudioSource> HitSounds { get; }

    /// <summary>One sting per hero. They have no words, so every language shares them.</summary>
    public IReadOnlyList<AudioSource> Ultimates { get; }

    /// <summary>
    /// This and the properties below fetch their source by name at each access; the first access
    /// also enters it in the list for volume changes.
    /// </summary>
    public AudioSource Die => Effect("Die");

    public AudioSource Move => Effect("Move");

    public AudioSource Frozen => Effect("Frozen");

    public AudioSource Burning => Effect("Burning");

    public AudioSource Stun => Effect("Stun");

    public AudioSource Restrict => Effect("Restrict");

    public AudioSource Sleep => Effect("Sleep");

    public AudioSource Bleed => Effect("Bleed");

    public AudioSource DropItem => Effect("DropItem");

    public AudioSource ItemCombination1 => Effect("ItemCombination1");

    public AudioSource ItemCombination2 => Effect("ItemCombination2");

    public AudioSource ItemCombination3 => Effect("ItemCombination3");

    public AudioSource RefreshShop => Effect("RefreshShop");

    public AudioSource GetHero => Effect("GetHero");

    public AudioSource ChestOpen => Effect("ChestOpen");

    public AudioSource EquipHero => Effect("EquipHero");

    public AudioSource EquipSkill => Effect("EquipSkill");

    public AudioSource HeroUpgrade => Effect("HeroUpgrade");

    public AudioSource BoobyTrap => Effect("BoobyTrap");

    public AudioSource Victory => Effect("Victory");

    public AudioSource Defeat => Effect("Defeat");

    private AudioSource Effect(string name) => Keep("effects", name);

    private AudioSource Keep(string folder, string name)
    {
        var source = Audio.GetSound(folder, name);
        // A new source gets its volume at once, because Step does nothing until the next change
        // and the sound would otherwise play at whatever volume it came with. Known sources are
        // left alone here and follow through Step.
        if (!all.Contains(source))
        {
            all.Add(source);
            source.Volume = SoundManager.SoundVolume();
        }

        return source;
    }

    public void PlayClickLevel1() => Effect("ClickLevel1").Play();

    public void PlayClickLevel2() => Effect("ClickLevel2").Play();

    /// <summary>
    /// None, Max and numbers outside the enum all get the first sound, so the caller always has
    /// something to play.
    /// </summary>
    public AudioSource GetHitSound(HitSound hitSound) => hitSound is > HitSound.None and < HitSound.Max ? HitSounds[(int)hitSound] : HitSounds[0];

    /// <summary>Seconds from the start of a hit sound until its blow lands.</summary>
    public static float GetSwing(HitSound hitSound) => hitSound switch
    {
        HitSound.AxeHit or HitSound.HeavySmashHit or HitSound.SlashHit or HitSound.SmashHit or HitSound.StabHit => 0.07f,
        HitSound.BowHit or HitSound.ClawHit or HitSound.FireboltHit or HitSound.IceBoltHit or HitSound.MagicArrowHit or HitSound.ThrowingKnifeHit => 0.13f,
        HitSound.MeteorHit => 0.28f,
        _ => 0,
    };

    /// <summary>
    /// Values start at 1 and the list at 0, hence the - 1: value 1 is index 0, and Max - 1 is the
    /// last entry. None is a normal case and gives null without a word; numbers outside the enum
    /// are logged as well.
    /// </summary>
    public AudioSource? GetUltimate(PrepareSound prepareSound)
    {
        if (prepareSound == PrepareSound.None)
            return null;
        if (prepareSound is > PrepareSound.None and < PrepareSound.Max)
            return Ultimates[(int)prepareSound - 1];

        Log.Error($"cannot find ultimate {prepareSound}");
        return null;
    }

    /// <summary>
    /// Only sets a mark, so a slider that moves several times within a frame costs one pass over
    /// the sources.
    /// </summary>
    public void SetVolumeChanged() => volumeChanged = true;

    internal void Step()
    {
        if (!volumeChanged)
            return;

        volumeChanged = false;
        foreach (var source in all)
            source.Volume = SoundManager.SoundVolume();
    }
}

public sealed class MusicPlayer
{
    /// <summary>
    /// The track started last, or null after StopBGM. PlayBGM compares with it to tell whether
    /// there is anything to do.
    /// </summary>
    private AudioSource? currentBGM;
    /// <summary>
    /// May start as false, unlike the one in SoundPlayer, because PlayBGM asks for the volume
    /// itself whenever a track starts.
    /// </summary>
    private bool volumeChanged;

    /// <summary>Music that plays already goes on.</summary>
    public void PlayBGM(AudioSource bgm)
    {
        if (bgm == currentBGM)
            return;

        // The old track is stopped before the reference to it is overwritten; afterwards nothing
        // here could reach it. The volume is set before Play, so the new one doesn't begin at a
        // wrong loudness.
        currentBGM?.Stop();
        currentBGM = bgm;
        bgm.Volume = SoundManager.BackgroundMusicVolume();
        bgm.Play();
    }

    public void StopBGM()
    {
        currentBGM?.Stop();
        currentBGM = null; // the same music may come next
    }

    /// <summary>
    /// Can be called again while its track plays, as when a screen is opened anew: PlayBGM then
    /// returns early, provided that GetMusic gives the same source for the same name.
    /// </summary>
    public void PlayMainBGM() => PlayBGM(Audio.GetMusic("Main"));

    public void PlayBattleBGM() => PlayBGM(Audio.GetMusic("Battle"));

    public void PlayReconBGM() => PlayBGM(Audio.GetMusic("Recon"));

    public void PlayPickBGM() => PlayBGM(Audio.GetMusic("Pick"));

    public void PlayFinalBattleBG() => PlayBGM(Audio.GetMusic("FinalBattle"));

    public void PlayDungeonBGM() => PlayBGM(Audio.GetMusic("Dungeon"));

    public void SetVolumeChanged() => volumeChanged = true;

    internal void Step()
    {
        if (!volumeChanged)
            return;

        // The mark is cleared even when no music plays. Nothing is lost by that, since the next
        // PlayBGM reads the current volume.
        volumeChanged = false;
        if (currentBGM is not null)
            currentBGM.Volume = SoundManager.BackgroundMusicVolume();
    }
}
