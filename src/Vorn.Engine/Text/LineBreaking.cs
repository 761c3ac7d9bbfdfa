using System.Runtime.InteropServices;

namespace Vorn.Engine.Text;

/// <summary>A piece of a text between two breaks. The width is a share of the size.</summary>
internal readonly record struct TextLine(int Start, int End, float Width, bool IsCut = false);

/// <summary>
/// Breaks a text into lines where a reader would pause. Korean and English may be broken after blanks, Chinese and Japanese between
/// characters. Each of these places has its price, so has each line, and of all ways through the text the cheapest is taken.
/// </summary>
internal static class LineBreaking
{
    /// <summary>What it costs to end a line in the middle of a phrase.</summary>
    public const float InPhrase = 100;

    /// <summary>Letters of this share of their size read better than such a break.</summary>
    public const float HardlySmaller = 0.9f;

    /// <summary>Only where no line is long enough for the word.</summary>
    public const float InWord = 10_000;

    private const string NeverFirst = "、。，．！？：；）」』】〉》〕・ー…％ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ々％%!?,.:;)]}~～”’";
    private const string NeverLast = Opening + "＋＃#$￥₩";
    private const string Opening = "（「『【〈《〔([{“‘";
    private const string Closing = "）」』】〉》〕)]}”’";

    // What other places cost.
    private const float AfterClause = 4;
    private const float AfterPhrase = 12;
    private const float BesideShortWord = 30;
    private const float AfterNumber = InPhrase;
    private const float InBracket = 140;

    // What a line costs.
    private const float AnotherLine = 40;
    private const float DearestLine = 3000;
    private const float Uneven = 100;
    private const float Unfilled = 30;
    private const float ShortEnd = 200;

    [ThreadStatic]
    private static List<Place>? placeBuffer;

    /// <param name="room">Width of a line as a share of the size; 0 for endless ones.</param>
    /// <param name="rows">How many lines there is room for.</param>
    /// <param name="isEven">Lines of about the same length; else all but the last are filled.</param>
    /// <returns>What the worst of the breaks costs.</returns>
    public static float Break(List<Letter> text, float room, List<TextLine> lines, int rows = int.MaxValue, bool isEven = false)
    {
        // Dearer until they are few enough: rather a bad break than no room for the end.
        var isTooLong = Width(CollectionsMarshal.AsSpan(text), 0, text.Count) > room * rows;
        for (var anotherLine = isTooLong ? DearestLine : AnotherLine; ; anotherLine *= 3)
        {
            var worst = Break(text, room, lines, anotherLine, isEven);
            if (lines.Count <= rows || anotherLine >= DearestLine)
                return worst;
        }
    }

    private static float Break(List<Letter> text, float room, List<TextLine> lines, float anotherLine, bool isEven)
    {
        lines.Clear();
        var letters = CollectionsMarshal.AsSpan(text);
        var worst = 0f;
        var start = 0;
        for (var i = 0; i <= letters.Length; i++)
        {
            if (i < letters.Length && letters[i].Codepoint != '\n')
                continue;

            var whole = Line(letters, start, i);
            if (room <= 0 || whole.Width <= room)
                lines.Add(whole);
            else
                worst = Math.Max(worst, BreakParagraph(letters, start, i, room, lines, anotherLine, isEven));
            start = i + 1;
        }

        return worst;
    }

    private static float BreakParagraph(ReadOnlySpan<Letter> letters, int start, int end, float room, List<TextLine> lines, float anotherLine, bool isEven)
    {
        var places = FindPlaces(letters[start..end], room);
        for (var i = 1; i < places.Length; i++)
        {
            ref var place = ref places[i];
            place.Total = float.MaxValue;
            for (var from = i - 1; from >= 0; from--)
            {
                var width = place.End - places[from].Start;
                if (width > room && from < i - 1)
                    break;

                var total = places[from].Total + PriceOfLine(1 - width / room, i == places.Length - 1);
                if (total < place.Total)
                    (place.Total, place.Previous) = (total, from);
            }

            place.Total += place.Price;
        }

        var worst = 0f;
        var first = lines.Count;
        for (var i = places.Length - 1; i > 0; i = places[i].Previous)
        {
            lines.Insert(first, Line(letters, start + places[places[i].Previous].Next, start + places[i].Next));
            worst = Math.Max(worst, places[i].Price);
        }

        return worst;

        float PriceOfLine(float empty, bool isLast)
        {
            if (isEven)
                return anotherLine + Uneven * empty * empty;
            return anotherLine + (isLast ? ShortEnd * MathF.Max(0, empty - 0.6f) : Unfilled * empty * empty);
        }
    }

    /// <summary>Blanks at the end take no room, or centred lines would stand askew.</summary>
    private static TextLine Line(ReadOnlySpan<Letter> letters, int start, int end)
    {
        while (end > start && IsBlank(letters[end - 1].Codepoint))
            end--;
        return new TextLine(start, end, Width(letters, start, end));
    }

    private static float Width(ReadOnlySpan<Letter> letters, int start, int end)
    {
        var width = 0f;
        for (var i = start; i < end; i++)
            width += letters[i].Width;
        return width;
    }

    /// <returns>All places where a line may end, the text's own start and end among them.</returns>
    private static Span<Place> FindPlaces(ReadOnlySpan<Letter> letters, float room)
    {
        var places = placeBuffer ??= [];
        places.Clear();
        places.Add(default);
        var (width, ink, endOfBracket) = (0f, 0f, 0);
        for (var i = 1; i <= letters.Length; i++)
        {
            width += letters[i - 1].Width;
            if (!IsBlank(letters[i - 1].Codepoint))
                ink = width;
            endOfBracket = Math.Max(endOfBracket, EndOfBracket(letters, i - 1, room));
            if (i < letters.Length && !MayBreak(letters[i - 1].Codepoint, letters[i].Codepoint))
                continue;

            if (ink - places[^1].Start > room)
                TearWord(letters, i, places);
            var price = i == letters.Length ? 0 : Price(letters, i) + (i <= endOfBracket ? InBracket : 0);
            places.Add(new Place { Next = i, Start = width, End = ink, Price = price });
        }

        return CollectionsMarshal.AsSpan(places);
    }

    /// <summary>No line is long enough for the word that ends here, so it may be broken anywhere.</summary>
    private static void TearWord(ReadOnlySpan<Letter> letters, int end, List<Place> places)
    {
        for (var i = places[^1].Next + 1; i < end; i++)
        {
            var width = places[^1].Start + letters[i - 1].Width;
            places.Add(new Place { Next = i, Start = width, End = width, Price = InWord });
        }
    }

    /// <returns>Where the bracket closes that this letter opens; 0 if it opens none, or one that is too long for a line.</returns>
    private static int EndOfBracket(ReadOnlySpan<Letter> letters, int start, float room)
    {
        var kind = IndexOf(Opening, letters[start].Codepoint);
        if (kind < 0)
            return 0;

        var width = 0f;
        for (var i = start; i < letters.Length && (width += letters[i].Width) <= room / HardlySmaller; i++)
        {
            if (letters[i].Codepoint == Closing[kind])
                return i;
        }

        return 0;
    }

    private static float Price(ReadOnlySpan<Letter> letters, int next)
    {
        var last = next - 1;
        while (last > 0 && IsBlank(letters[last].Codepoint))
            last--;
        switch (letters[last].Codepoint)
        {
            case '。' or '！' or '？' or '…' or '.' or '!' or '?':
                return 0;
            case '、' or '，' or '：' or '；' or ',' or ':' or ';':
                return AfterClause;
            case >= '0' and <= '9':
                return AfterNumber; // what is counted follows
        }

        if (letters[next].Codepoint is '+' or '＋')
            return AfterClause; // a sum is read part by part
        if (last == next - 1)
            return letters[last].Codepoint == '%' || Phrases.Current?.BeginsWith(letters, next) == false ? InPhrase : AfterPhrase;
        if (letters[last].Codepoint == '%')
            return BesideShortWord;

        // 수 or 때 also belong to what stands before them, unlike "a" and "+".
        return IsAlone(letters, last) || (IsAlone(letters, next) && letters[next].Codepoint > 0xff) ? BesideShortWord : AfterPhrase;
    }

    /// <summary>A word of one letter, which belongs to its neighbour.</summary>
    private static bool IsAlone(ReadOnlySpan<Letter> letters, int i) =>
        (i == 0 || IsBlank(letters[i - 1].Codepoint)) && (i == letters.Length - 1 || IsBlank(letters[i + 1].Codepoint));

    /// <summary>Also the wide one that follows a Japanese exclamation mark.</summary>
    private static bool IsBlank(int c) => c is ' ' or 0x3000;

    private static bool MayBreak(int before, int after)
    {
        if (IsBlank(after))
            return false;
        if (IsBlank(before))
            return true;
        if ((!IsEastAsian(before) && !IsEastAsian(after)) || (IsKatakana(before) && IsKatakana(after)))
            return false;
        return IndexOf(NeverFirst, after) < 0 && IndexOf(NeverLast, before) < 0;
    }

    private static bool IsKatakana(int c) => c is >= 0x30a1 and <= 0x30fe and not '・';

    private static int IndexOf(string characters, int c) => c <= char.MaxValue ? characters.IndexOf((char)c, StringComparison.Ordinal) : -1;

    private static bool IsEastAsian(int c) =>
        c is >= 0x3000 and <= 0x30ff or >= 0x3400 and <= 0x9fff or >= 0xf900 and <= 0xfaff or >= 0xff00 and <= 0xffef or >= 0x20000 and <= 0x3ffff;

    /// <summary>Where a line may end. Start is the width of all before it, End the same without the blanks just before.</summary>
    private struct Place
    {
        public int Next;
        public float Start;
        public float End;
        public float Price;

        /// <summary>Of the cheapest way here, which comes from the previous place.</summary>
        public float Total;
        public int Previous;
    }
}
