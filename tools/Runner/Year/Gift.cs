/*
 * A mail as a value, made either from the tables or from what the servers sent, so that ToString
 * can put both into the same words for comparison.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;

namespace Runner.Year;

/// <summary>What is in a mail, and why.</summary>
internal sealed record Gift(string Title, SystemEnums.ItemType Kind, long Content, int Amount)
{
    /// <param name="names">Fill the placeholders of the title.</param>
    public static Gift Box(string title, BoxesTemplate box, params object[] names) => new(TextOf(title, names), SystemEnums.ItemType.Box, box.Id, 1);

    public static Gift Of(string title, SystemEnums.ItemType kind, int amount) => new(TextOf(title), kind, 0, amount);

    private static string TextOf(string title, params object[] names) => TemplateContainer<StringsTemplate>.Find(title).Get(LanguageType.English, names);

    /// <summary>
    /// A box is known by its StringId alone, while other kinds show their amount and leave Content
    /// out.
    /// </summary>
    public override string ToString() => Kind == SystemEnums.ItemType.Box ? $"{Title}: {TemplateContainer<BoxesTemplate>.Find((int)Content).StringId}" : $"{Title}: {Amount} {Kind}";
}
