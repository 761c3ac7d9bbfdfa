using System.Text.RegularExpressions;

namespace Protocol.GameWebAndClient;

/// <summary>How players and clans may be called, in the scripts of all five languages.</summary>
public static partial class NameRules
{
    /// <summary>Also true without any letter: whether there must be a name is another question.</summary>
    public static bool HasOnlyAllowedLetters(string name) => AllowedLetters().IsMatch(name);

    [GeneratedRegex(@"^[a-zA-Z0-9가-힣\u4E00-\u9FFF\u3040-\u30FC]*\z")]
    private static partial Regex AllowedLetters();
}
