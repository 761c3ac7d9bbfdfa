/*
 * Numbers the text languages from 0; Max, 5, counts them.
 */
namespace Protocol.GameWebAndClient;

public enum LanguageType
{
    Korean,
    English,
    ChineseTraditional,
    ChineseSimplified,
    Japanese,
    Max,
}
