/*
 * Looks up a text by its number, fills in the given values for one language and prints the result,
 * ending with 2 for bad arguments and 1 for a text that is missing or comes out empty.
 */
using System.Globalization;
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client;
using Vorn.Client.UI;

namespace Runner;

internal sealed class TextVerb : IVerb
{
    public string Name => "text";

    public string Help => "ID LANGUAGE [VALUE...]: a text as players see it";

    public int Run(string[] args)
    {
        // Enum.TryParse also takes plain numbers, so the comparison with Max is needed to turn
        // away Max itself and anything above it.
        if (args is not [var number, var name, .. var values]
            || !int.TryParse(number, CultureInfo.InvariantCulture, out var id)
            || !Enum.TryParse<LanguageType>(name, ignoreCase: true, out var language)
            || language >= LanguageType.Max)
        {
            // The last name is left out because Max only marks the end of the languages.
            Console.Error.WriteLine($"Runner {Name} {Help}; languages: {string.Join(", ", Enum.GetNames<LanguageType>().SkipLast(1))}");
            return 2;
        }

        JsonLoader.InitializeJsonData();
        var text = TemplateContainer<StringsTemplate>.Find(id);
        if (text.IsInvalid())
        {
            Console.Error.WriteLine($"there is no text {id}");
            return 1;
        }

        var shown = StringsHelper.GetMessage(text.Get(language, [.. values]));
        Console.WriteLine(shown);
        return shown.Length > 0 ? 0 : 1;
    }
}
