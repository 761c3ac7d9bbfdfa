/*
 * Finds the skin template, or the skeleton's name, for a hero and a skin id. The constructor goes
 * through the skin table once and notes each hero's default skin; id -1 is answered from that
 * index, other ids from the table itself. Reloading the tables drops the instance, so callers
 * should ask for Instance each time and not keep it. Ids that aren't in the tables are logged.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Vorn.Client.Framework;
using Vorn.Engine.Puppets;

namespace Vorn.Client.Utils;

/// <summary>Which look a hero wears. Skin -1 means none was chosen: the hero's own.</summary>
public sealed class SkinsManager
{
    private const int None = -1;

    /// <summary>
    /// Set to null by a reload and filled again by the next use of Instance. Being volatile, the
    /// change is seen by other threads too.
    /// </summary>
    [ProgramWide]
    private static volatile SkinsManager? instance;

    /// <summary>
    /// Default skins by the hero's id, at most one each. A hero without a default skin has no
    /// entry.
    /// </summary>
    private readonly Dictionary<int, SkinsTemplate> defaultSkinsTemplates = [];

    private SkinsManager()
    {
        foreach (var skin in TemplateContainer<SkinsTemplate>.Values)
        {
            // The first default skin in the table's order wins. If a hero has two, TryAdd fails
            // for the second, which is logged and left out. Skins that aren't default stop at the
            // first condition and log nothing.
            if (skin.IsDefault && !defaultSkinsTemplates.TryAdd(skin.CharacterRef.Id, skin))
                Log.Error($"{skin.CharacterRef.StringId} has two default skins, {skin.StringId} is not used");
        }
    }

    /// <summary>
    /// Runs before the first use of the class, so the subscription is there before any instance is
    /// made, and it is made only once.
    /// </summary>
    static SkinsManager() => JsonLoader.Reloaded += static () => instance = null;

    /// <summary>Made from the tables at first use, and anew after they were loaded again.</summary>
    public static SkinsManager Instance => instance ??= new SkinsManager();

    /// <summary>
    /// The hero's id matters only when the skin is None. Otherwise the skin id alone decides, and
    /// an unknown one gives null, on which AtlasControl falls back to the hero's own picture.
    /// </summary>
    public SkinsTemplate? GetSkinsTemplate(int charactersTemplateId, int skinTemplateId)
    {
        if (skinTemplateId == None)
            return GetDefaultCharacterSkin(charactersTemplateId);

        var skin = TemplateContainer<SkinsTemplate>.Find(skinTemplateId);
        if (!skin.IsInvalid())
            return skin;

        Log.Error($"skinsTemplate invalid! template id : {skinTemplateId}");
        return null;
    }

    /// <summary>
    /// A given skin goes before the hero, who may then be null: with no hero and skin 12 this asks
    /// for (-1, 12), where the -1 is not looked at. With neither, it logs and answers null.
    /// </summary>
    public SkinsTemplate? GetSkinsTemplate(CharactersTemplate? charactersTemplate, SkinsTemplate? skinTemplate)
    {
        if (skinTemplate != null)
            return GetSkinsTemplate(charactersTemplate?.Id ?? None, skinTemplate.Id);
        if (charactersTemplate != null)
            return GetDefaultCharacterSkin(charactersTemplate);

        Log.Error("charactersTemplate is null.");
        return null;
    }

    public SkinsTemplate? GetDefaultCharacterSkin(CharactersTemplate charactersTemplate) =>
        defaultSkinsTemplates.GetValueOrDefault(charactersTemplate.Id);

    /// <summary>
    /// Looks the hero up first, so that an unknown id is logged, while a known hero without a
    /// default skin gives null quietly.
    /// </summary>
    public SkinsTemplate? GetDefaultCharacterSkin(int charactersTemplateId)
    {
        var hero = TemplateContainer<CharactersTemplate>.Find(charactersTemplateId);
        if (!hero.IsInvalid())
            return GetDefaultCharacterSkin(hero);

        Log.Error($"charactersTemplate invalid! template id : {charactersTemplateId}");
        return null;
    }

    /// <summary>Dresses a figure that stands there already.</summary>
    public void SetSkinCharacter(Puppet? skeleton, int skinTemplateId)
    {
        // Unlike GetSkinsTemplate, this doesn't turn None into the default skin; callers pass the
        // id of a real one.
        var skin = TemplateContainer<SkinsTemplate>.Find(skinTemplateId);
        if (skeleton is null)
            Log.Error("skeleton is null!");
        else if (skin.IsInvalid())
            Log.Error($"skinsTemplate invalid! template id : {skinTemplateId}");
        else
            skeleton.SetSkin(skin.SkinName);
    }

    /// <summary>
    /// Problems are logged but don't end the method. With None the name comes from the default
    /// skin, otherwise from the skin alone, and a missing name becomes an empty string, never null.
    /// </summary>
    public string GetCharacterSkeletonName(int charactersTemplateId, int skinTemplateId)
    {
        if (TemplateContainer<CharactersTemplate>.Find(charactersTemplateId).IsInvalid())
            Log.Error($"characterTemplate invalid! template id : {charactersTemplateId}");
        if (skinTemplateId == None)
            return defaultSkinsTemplates.GetValueOrDefault(charactersTemplateId)?.SkeletonName ?? "";

        var skin = TemplateContainer<SkinsTemplate>.Find(skinTemplateId);
        if (skin.IsInvalid())
            Log.Error($"skinTemplateId invalid! template id : {skinTemplateId}");
        return skin.SkeletonName ?? "";
    }
}
