/*
 * Finds the sprite for a name, template, unit or enum value. The picture getters end in Find,
 * which takes one of the "Atlas/..." constants as a key, picks the folders of Sprites.Store that
 * belong to it, and answers null when none has the name. Portraits and faces take a longer way: a
 * unit is reduced to its template and skin id, SkinsManager turns these into a skin, and the skin
 * or its hero gives the name. The class keeps no sprites itself; Dispose tells the store which
 * folders to forget.
 */
using ClientDataContainer;
using GameContents.Battle.Units;
using SkiaSharp;
using Vorn.Client.Utils;
using Vorn.Engine.Pictures;

namespace Vorn.Client;

/// <summary>Every picture that game data or players' state choose, by its name.</summary>
public static class AtlasControl
{
    /// <summary>
    /// These constants are keys for the switch in Find, not folders on disk. One without an arm
    /// there, such as FRAME_PATH, COMMON_PATH or ROUND_PATH, is looked up in the Common folders, so
    /// a new key that needs a folder of its own needs a new arm as well.
    /// </summary>
    public const string FRAME_PATH = "Atlas/Frames";
    public const string ITEM_PATH = "Atlas/Items";
    public const string SET_EFFECT_PATH = "Atlas/SetEffect";
    public const string SKILLS_PATH = "Atlas/Skills";
    public const string COMMON_PATH = "Atlas/CommonAtlas";
    public const string CHARACTER_PORTRAIT = "Atlas/CharacterPortrait";
    public const string CHARACTER_FACE = "Atlas/CharacterFace";
    public const string CHARACTER_SKIN_PORTRAIT = "Atlas/CharacterSkinPortrait";
    public const string CHARACTER_SKIN_FACE = "Atlas/CharacterSkinFace";
    public const string CONTINUOUS_STATE = "Atlas/ContinuousState";
    public const string ROUND_PATH = "Atlas/Round";

    public const string ACQUIRE_ICON_GOLD = "Acquire_Icon_Gold";
    public const string ACQUIRE_ICON_GEM = "Acquire_Icon_Gem";
    public const string ACQUIRE_ICON_PIECE = "Acquire_Icon_Piece";
    public const string ACQUIRE_ICON_SKILL = "Acquire_Icon_Skill";
    public const string PIECE = "Piece_";
    public const string CLAN_SYMBOL = "ClanSymbol_";
    public const string RANK_TITLE = "Rank_Title_";
    public const string RANK_CONTENTS = "Rank_Contents_";
    public const string RANK_ICON = "Rank_Icon";
    public const string ETC = "_Etc";
    public const string DECK_BACKGROUND = "DeckItemBg";
    public const string REWARD_SKILL = "GachaSkill";
    public const string REWARD_SKILL_FRAME = "GachaSkillFrame";
    public const string SHOP_BACKGROUND = "Background";
    public const string DEFAULT_SKILL_ICON = "default100x100";

    /// <summary>
    /// Folders are searched in the order of their array. Dispose lists these same arrays, so an
    /// array added for Find has to be added there too.
    /// </summary>
    private static readonly string[] Characters = ["characters"];
    private static readonly string[] Items = ["items"];
    private static readonly string[] SetEffects = ["set-effects"];
    private static readonly string[] Skills = ["skills"];
    private static readonly string[] Status = ["status"];
    /// <summary>
    /// A name that stands in both folders comes from "common", because it is searched first.
    /// </summary>
    private static readonly string[] Common = ["common", "ui"];

    public enum MonsterNames
    {
        Goblin = 0,
        Orc_hammer = 1,
        Bugbear_blunt = 2,
        Slime = 3,
        Skeleton_archer = 4,
        Imp = 5,
        Dragon = 6,
        Golem = 7,
        MiddleBossRound = 8,
        FinalRound = 9,
        /// <summary>
        /// A bound, not a monster: GetMonsterIcon answers null for it.
        /// </summary>
        Max = 10,
    }

    /// <summary>Each picture loads when it is first asked for.</summary>
    public static void Init()
    {
    }

    /// <summary>
    /// Joins the six arrays into one and calls Forget once for each of their seven folders.
    /// </summary>
    public static void Dispose() => Array.ForEach([.. Characters, .. Items, .. SetEffects, .. Skills, .. Status, .. Common], Sprites.Store.Forget);

    public static Sprite? GetFrame(string frameName) => Find(FRAME_PATH, frameName);

    public static Sprite? GetItem(string itemName) => Find(ITEM_PATH, itemName);

    public static Sprite? GetSkillIcon(string iconName) => Find(SKILLS_PATH, iconName);

    public static Sprite? GetCommonIcon(string name) => Find(COMMON_PATH, name);

    public static Sprite? GetContinuousState(string continuousStateName) => Find(CONTINUOUS_STATE, continuousStateName);

    /// <summary>
    /// The text of the value is the picture's name, so renaming a value changes which picture is
    /// looked for. The overload for MaterialType works the same way and shares the folder.
    /// </summary>
    public static Sprite? GetSetEffectIcon(RaceType type) => GetSetEffectIcon(type.ToString());

    public static Sprite? GetSetEffectIcon(MaterialType type) => GetSetEffectIcon(type.ToString());

    public static Sprite? GetSetEffectIcon(string name) => Find(SET_EFFECT_PATH, name);

    /// <summary>
    /// Portrait and face come from the same drawing, named by SkeletonName; only the box that Find
    /// cuts out differs.
    /// </summary>
    public static Sprite? GetCharacterPortrait(CharactersTemplate template) => Find(CHARACTER_PORTRAIT, template.SkeletonName);

    public static Sprite? GetCharacterFacePortrait(CharactersTemplate template) => Find(CHARACTER_FACE, template.SkeletonName);

    /// <summary>In what the hero wears. A skin that this version of the game doesn't know is not shown.</summary>
    /// <param name="skinId">Or <see cref="SkinControl.NoSkin"/>.</param>
    public static Sprite? GetCharacterPortrait(CharactersTemplate template, int skinId) =>
        SkinsManager.Instance.GetSkinsTemplate(template.Id, skinId) is { } skin ? GetCharacterSkinPortrait(skin) : GetCharacterPortrait(template);

    /// <inheritdoc cref="GetCharacterPortrait(CharactersTemplate, int)"/>
    public static Sprite? GetCharacterFacePortrait(CharactersTemplate template, int skinId) =>
        SkinsManager.Instance.GetSkinsTemplate(template.Id, skinId) is { } skin ? GetCharacterSkinFacePortrait(skin) : GetCharacterFacePortrait(template);

    /// <summary>As it stands in a battle. Monsters wear no skins.</summary>
    public static Sprite? GetCharacterPortrait(Unit unit) => GetCharacterPortrait(unit.GetCharactersTemplate(), SkinOf(unit));

    /// <inheritdoc cref="GetCharacterPortrait(Unit)"/>
    public static Sprite? GetCharacterFacePortrait(Unit unit) => GetCharacterFacePortrait(unit.GetCharactersTemplate(), SkinOf(unit));

    /// <summary>
    /// Monsters get NoSkin without being asked for an equipped skin. From there the lookup goes on
    /// as for a hero who chose none: the default skin if there is one, else the template's own
    /// picture.
    /// </summary>
    private static int SkinOf(Unit unit) => unit.IsNpc ? SkinControl.NoSkin : unit.GetEquippedSkinTemplateId();

    /// <summary>A default skin looks like its hero; every other one has pictures of its own.</summary>
    public static Sprite? GetCharacterSkinPortrait(SkinsTemplate template) =>
        template.IsDefault ? GetCharacterPortrait(template.CharacterRef) : GetCharacterSkinPortrait(template.StringId);

    /// <summary>
    /// Takes the id as it is, without the test for default skins that the overload for templates
    /// makes. For a default skin call that one, which goes to the hero's picture instead.
    /// </summary>
    public static Sprite? GetCharacterSkinPortrait(string stringId) => Find(CHARACTER_SKIN_PORTRAIT, stringId);

    /// <summary>
    /// For a default skin this must call the overload without a skin id. The one with an id would
    /// find the same default skin again and come back here without end.
    /// </summary>
    public static Sprite? GetCharacterSkinFacePortrait(SkinsTemplate template) =>
        template.IsDefault ? GetCharacterFacePortrait(template.CharacterRef) : Find(CHARACTER_SKIN_FACE, template.StringId);

    /// <summary>
    /// The numbers in the picture names don't follow the enum: Goblin is 0 but has Monster003, and
    /// Skeleton_archer is 4 but has Monster001. So each value needs its own arm and the name can't
    /// be computed. Since ROUND_PATH has no arm in Find, all these pictures are looked up in
    /// "common" and then in "ui".
    /// </summary>
    public static Sprite? GetMonsterIcon(MonsterNames monsterName) => monsterName switch
    {
        MonsterNames.Goblin => Find(ROUND_PATH, "Icon_Round_Monster003"),
        MonsterNames.Orc_hammer => Find(ROUND_PATH, "Icon_Round_Monster005"),
        MonsterNames.Bugbear_blunt => Find(ROUND_PATH, "Icon_Round_Monster002"),
        MonsterNames.Slime => Find(ROUND_PATH, "Icon_Round_Monster004"),
        MonsterNames.Skeleton_archer => Find(ROUND_PATH, "Icon_Round_Monster001"),
        MonsterNames.Imp => Find(ROUND_PATH, "Icon_Round_Monster006"),
        MonsterNames.Dragon => Find(ROUND_PATH, "Rank_Title_Dragon"),
        MonsterNames.Golem => Find(ROUND_PATH, "Rank_Title_Golem"),
        MonsterNames.MiddleBossRound => Find(ROUND_PATH, "Icon_Round_12"),
        MonsterNames.FinalRound => Find(ROUND_PATH, "Icon_Round_Final"),
        _ => null,
    };

    /// <summary>
    /// A tier outside One to Five gives opaque black, not a transparent colour, since the
    /// constructor with three numbers sets full alpha.
    /// </summary>
    public static SKColor GetColorByTier(ItemTier tier) => tier switch
    {
        ItemTier.One => new SKColor(220, 220, 220),
        ItemTier.Two => new SKColor(30, 255, 0),
        ItemTier.Three => new SKColor(0, 112, 221),
        ItemTier.Four => new SKColor(163, 53, 238),
        ItemTier.Five => new SKColor(255, 128, 0),
        _ => new SKColor(0, 0, 0),
    };

    /// <summary>
    /// The key decides two things: which folders are searched, and whether only a named box of the
    /// drawing is wanted. The first folder that has the name wins, and null means that no folder
    /// has it, so callers must be ready to draw nothing.
    /// </summary>
    private static Sprite? Find(string atlas, string? name)
    {
        // Templates may lack a name. That ends here with null, before the store is asked.
        if (string.IsNullOrEmpty(name))
            return null;

        // Portraits and faces are cut out of the drawing of the whole figure.
        var (folders, part) = atlas switch
        {
            CHARACTER_PORTRAIT or CHARACTER_SKIN_PORTRAIT => (Characters, "portrait-box"),
            CHARACTER_FACE or CHARACTER_SKIN_FACE => (Characters, "face-box"),
            ITEM_PATH => (Items, null),
            SET_EFFECT_PATH => (SetEffects, null),
            SKILLS_PATH => (Skills, null),
            CONTINUOUS_STATE => (Status, null),
            _ => (Common, (string?)null),
        };
        // For example, GetCommonIcon("Rank_Icon") asks for it in "common" and, only if it isn't
        // there, in "ui". GetCharacterFacePortrait asks in "characters" alone and then gets the
        // "face-box" part.
        foreach (var folder in folders)
        {
            // Has is asked first, so a name that is missing moves on to the next folder and Get is
            // called only for pictures the store has.
            if (Sprites.Store.Has(folder, name))
                return part == null ? Sprites.Get(folder, name) : Sprites.Get(folder, name, part);
        }

        return null;
    }
}
