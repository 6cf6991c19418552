using System.Runtime.InteropServices;
using KeraLua;

namespace Client;

/// <summary>
/// Searches texts for Lua patterns, with a limit on the number of steps. Lua's own search cannot be interrupted, and with some patterns it would
/// practically never end.
/// </summary>
ref partial struct PatternSearch
{
    const int MaxSteps = 50_000_000;
    const int MaxDepth = 200;
    const int MaxCaptures = 32;

    const int OpenCapture = -1, PositionCapture = -2;

    readonly ReadOnlySpan<byte> text, pattern;
    readonly (int Start, int Length)[] captures = new (int, int)[MaxCaptures];
    int captureCount;
    int depth;

    PatternSearch(ReadOnlySpan<byte> text, ReadOnlySpan<byte> pattern)
    {
        this.text = text;
        this.pattern = pattern;
    }

    public int Steps { get; private set; }

    /// <summary>Reads the text and the pattern from the Lua stack.</summary>
    /// <param name="lua">The Lua state. The text and the pattern must stay on its stack until the search has ended.</param>
    public static PatternSearch In(Lua lua) => new(Bytes(lua, 1), Bytes(lua, 2));

    /// <summary>
    /// Finds the first match. Returns the positions of its first and last characters, followed by the same two positions for each capture. All
    /// positions are counted from 1. The capture "()" only marks a position, so its second value is false. The result is empty if nothing matches.
    /// </summary>
    /// <param name="start">The position at which the search starts, counted from 0.</param>
    /// <param name="taken">The end of the previous match. An empty match at this position does not count.</param>
    /// <param name="isFixed">Whether a "^" at the beginning of the pattern only allows a match at the start position.</param>
    /// <exception cref="LuaError">The pattern is invalid or takes too long.</exception>
    public object?[] Find(long start, long taken, bool isFixed)
    {
        var from = isFixed && pattern is [(byte)'^', ..] ? 1 : 0;
        for (var at = start; at <= text.Length; at++)
        {
            captureCount = depth = 0;
            var end = Match((int)at, from);
            if (end >= 0 && end != taken) return MatchPositions((int)at, end);
            if (from > 0) break;
        }
        return [];
    }

    readonly object?[] MatchPositions(int start, int end)
    {
        var positions = new object?[2 + 2 * captureCount];
        (positions[0], positions[1]) = (start + 1, end);
        for (var i = 0; i < captureCount; i++)
        {
            var (first, length) = captures[i];
            if (length == OpenCapture) throw new LuaError("unfinished capture");
            positions[2 * i + 2] = first + 1;
            positions[2 * i + 3] = length == PositionCapture ? false : first + length;
        }
        return positions;
    }

    /// <summary>Matches the rest of the pattern at a position of the text. Returns the end of the match, or -1.</summary>
    int Match(int at, int from)
    {
        if (++depth > MaxDepth) throw new LuaError("pattern too complex");
        var end = MatchHere(at, from);
        depth--;
        return end;
    }

    int MatchHere(int at, int from)
    {
        while (from < pattern.Length)
        {
            Count(1);
            switch (pattern[from])
            {
                case (byte)'(':
                    return Peek(from + 1) == ')' ? Open(at, from + 2, PositionCapture) : Open(at, from + 1, OpenCapture);
                case (byte)')':
                    return Close(at, from + 1);
                case (byte)'$' when from + 1 == pattern.Length:
                    return at == text.Length ? at : -1;
                case (byte)'%' when Peek(from + 1) == 'b':
                    at = MatchBalanced(at, from + 2);
                    if (at < 0) return -1;
                    from += 4;
                    continue;
                case (byte)'%' when Peek(from + 1) == 'f':
                    var afterSet = MatchFrontier(at, from + 2);
                    if (afterSet < 0) return -1;
                    from = afterSet;
                    continue;
                case (byte)'%' when char.IsAsciiDigit(Peek(from + 1)):
                    at = MatchBackReference(at, Peek(from + 1));
                    if (at < 0) return -1;
                    from += 2;
                    continue;
            }
            var next = ItemEnd(from);
            var fits = FitsAt(at, from, next);
            switch (Peek(next))
            {
                case '?':
                    if (fits && Match(at + 1, next + 1) is >= 0 and var end) return end;
                    from = next + 1;
                    continue;
                case '+': return fits ? MatchLongest(at + 1, from, next) : -1;
                case '*': return MatchLongest(at, from, next);
                case '-': return MatchShortest(at, from, next);
            }
            if (!fits) return -1;
            at++;
            from = next;
        }
        return at;
    }

    int MatchLongest(int at, int item, int itemEnd)
    {
        var last = at;
        while (FitsAt(last, item, itemEnd)) last++;
        for (; last >= at; last--)
            if (Match(last, itemEnd + 1) is >= 0 and var end) return end;
        return -1;
    }

    int MatchShortest(int at, int item, int itemEnd)
    {
        for (; ; at++)
        {
            if (Match(at, itemEnd + 1) is >= 0 and var end) return end;
            if (!FitsAt(at, item, itemEnd)) return -1;
        }
    }

    int Open(int at, int from, int kind)
    {
        if (captureCount == MaxCaptures) throw new LuaError("too many captures");
        captures[captureCount++] = (at, kind);
        var end = Match(at, from);
        if (end < 0) captureCount--;
        return end;
    }

    int Close(int at, int from)
    {
        var index = captureCount - 1;
        while (index >= 0 && captures[index].Length != OpenCapture) index--;
        if (index < 0) throw new LuaError("invalid pattern capture");
        captures[index].Length = at - captures[index].Start;
        var end = Match(at, from);
        if (end < 0) captures[index].Length = OpenCapture;
        return end;
    }

    /// <summary>Handles the patterns "%1" to "%9", which match the same text as an earlier capture.</summary>
    int MatchBackReference(int at, char number)
    {
        var index = number - '1';
        if (index < 0 || index >= captureCount || captures[index].Length == OpenCapture) throw new LuaError($"invalid capture index %{number}");
        var (start, length) = captures[index];
        if (length == PositionCapture) return -1;
        Count(length / 8);
        return text[at..].StartsWith(text.Slice(start, length)) ? at + length : -1;
    }

    int MatchBalanced(int at, int from)
    {
        if (from + 1 >= pattern.Length) throw new LuaError("malformed pattern (missing arguments to '%b')");
        var (open, close) = (pattern[from], pattern[from + 1]);
        if (at >= text.Length || text[at] != open) return -1;
        for (var level = 1; ++at < text.Length;)
        {
            Count(1);
            if (text[at] == close)
            {
                if (--level == 0) return at + 1;
            }
            else if (text[at] == open) level++;
        }
        return -1;
    }

    /// <summary>
    /// Handles the pattern "%f", which matches the position where a set of characters begins: the previous character is not in the set, but the next
    /// one is. Returns the position after the set in the pattern, or -1 if the text does not match.
    /// </summary>
    int MatchFrontier(int at, int set)
    {
        if (Peek(set) != '[') throw new LuaError("missing '[' after '%f' in pattern");
        var end = ItemEnd(set);
        Count((end - set) / 8);
        var (before, after) = (at == 0 ? (byte)0 : text[at - 1], at == text.Length ? (byte)0 : text[at]);
        return !Fits(before, set, end) && Fits(after, set, end) ? end : -1;
    }

    readonly char Peek(int at) => at < pattern.Length ? (char)pattern[at] : '\0';

    /// <summary>Returns the position after a character, a class or a set in the pattern.</summary>
    readonly int ItemEnd(int from)
    {
        if (pattern[from] == '%') return from + 1 < pattern.Length ? from + 2 : throw new LuaError("malformed pattern (ends with '%')");
        if (pattern[from] != '[') return from + 1;
        from++;
        if (Peek(from) == '^') from++;
        // Skips the first item of the set, since a closing bracket at the beginning belongs to the set.
        do
        {
            if (from >= pattern.Length) throw new LuaError("malformed pattern (missing ']')");
            from += pattern[from] == '%' && from + 1 < pattern.Length ? 2 : 1;
        }
        while (Peek(from) != ']');
        return from + 1;
    }

    bool FitsAt(int at, int item, int itemEnd)
    {
        Count(1 + (itemEnd - item) / 8);
        return at < text.Length && Fits(text[at], item, itemEnd);
    }

    readonly bool Fits(byte letter, int item, int itemEnd) => pattern[item] switch
    {
        (byte)'.' => true,
        (byte)'%' => FitsClass(letter, pattern[item + 1]),
        (byte)'[' => FitsSet(letter, pattern[(item + 1)..(itemEnd - 1)]),
        var plain => plain == letter,
    };

    static bool FitsSet(byte letter, ReadOnlySpan<byte> set)
    {
        var isOther = set is [(byte)'^', ..];
        if (isOther) set = set[1..];
        for (var i = 0; i < set.Length; i++)
        {
            bool fits;
            if (set[i] == '%' && i + 1 < set.Length) fits = FitsClass(letter, set[++i]);
            else if (i + 2 < set.Length && set[i + 1] == '-')
            {
                fits = letter >= set[i] && letter <= set[i + 2];
                i += 2;
            }
            else fits = set[i] == letter;
            if (fits) return !isOther;
        }
        return isOther;
    }

    static bool FitsClass(byte letter, byte name)
    {
        var sign = (char)letter;
        bool? fits = char.ToLowerInvariant((char)name) switch
        {
            'a' => char.IsAsciiLetter(sign),
            'd' => char.IsAsciiDigit(sign),
            'l' => char.IsAsciiLetterLower(sign),
            'u' => char.IsAsciiLetterUpper(sign),
            'w' => char.IsAsciiLetterOrDigit(sign),
            'x' => char.IsAsciiHexDigit(sign),
            'z' => letter == 0,
            's' => sign is ' ' or (>= '\t' and <= '\r'),
            'c' => letter is < 32 or 127,
            'g' => letter is > 32 and < 127,
            'p' => letter is > 32 and < 127 && !char.IsAsciiLetterOrDigit(sign),
            _ => null,
        };
        return fits is null ? letter == name : fits != char.IsAsciiLetterUpper((char)name);
    }

    void Count(int steps)
    {
        Steps += steps;
        if (Steps > MaxSteps) throw new LuaError("the search for this pattern takes too long");
    }

    static unsafe ReadOnlySpan<byte> Bytes(Lua lua, int index) => new((void*)lua_tolstring(lua.Handle, index, out var length), (int)length);

    [LibraryImport("lua54")]
    [UnmanagedCallConv(CallConvs = [typeof(System.Runtime.CompilerServices.CallConvCdecl)])]
    private static partial IntPtr lua_tolstring(IntPtr state, int index, out nuint length);
}
