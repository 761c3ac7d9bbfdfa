using ClientDataContainer;
using Protocol.GameWebAndClient;

namespace Runner.Year;

/// <summary>What is in a mail, and why.</summary>
internal sealed record Gift(string Title, SystemEnums.ItemType Kind, long Content, int Amount)
{
    public static Gift Box(string title, BoxesTemplate box) => new(TextOf(title), SystemEnums.ItemType.Box, box.Id, 1);

    public static Gift Of(string title, SystemEnums.ItemType kind, int amount) => new(TextOf(title), kind, 0, amount);

    public static string TextOf(string title) => TemplateContainer<StringsTemplate>.Find(title).Get(LanguageType.English);

    public override string ToString() => Kind == SystemEnums.ItemType.Box ? $"{Title}: {TemplateContainer<BoxesTemplate>.Find((int)Content).StringId}" : $"{Title}: {Amount} {Kind}";
}
