namespace Client;

/// <summary>
/// Walks through a text search of a script beforehand and counts its steps. The library searches in one piece, where
/// nothing can end it, and some patterns take longer than the universe will last.
/// </summary>
ref struct PatternTrial
{
    const int MostSteps = 50_000_000;
    /// <summary>Deeper patterns are refused by the library itself.</summary>
    const int MostDepth = 200;

    readonly ReadOnlySpan<byte> text, pattern;
    int steps;

    PatternTrial(ReadOnlySpan<byte> text, ReadOnlySpan<byte> pattern)
    {
        this.text = text;
        this.pattern = pattern;
    }

    /// <param name="isOnce">The search ends with the first find.</param>
    /// <returns>How many steps it takes.</returns>
    /// <exception cref="LuaError">The search would take too long.</exception>
    public static int Run(ReadOnlySpan<byte> text, ReadOnlySpan<byte> pattern, bool isOnce)
    {
        var isFixed = pattern is [(byte)'^', ..];
        var trial = new PatternTrial(text, isFixed ? pattern[1..] : pattern);
        for (var at = 0; at <= text.Length;)
        {
            var end = trial.Match(at, 0, 0);
            if (isFixed || end >= 0 && isOnce) break;
            at = end > at ? end : at + 1;
        }
        return trial.steps;
    }

    /// <summary>Where a match ends that begins at a place of the text, or -1. Captures do not matter here.</summary>
    int Match(int at, int from, int depth)
    {
        if (depth > MostDepth) return at;
        while (from < pattern.Length)
        {
            Count();
            switch (pattern[from])
            {
                case (byte)'(' or (byte)')':
                    from++;
                    continue;
                case (byte)'$' when from + 1 == pattern.Length:
                    return at == text.Length ? at : -1;
                case (byte)'%' when from + 1 < pattern.Length && char.IsAsciiDigit((char)pattern[from + 1]):
                    from += 2;
                    continue;
                case (byte)'%' when from + 3 < pattern.Length && pattern[from + 1] == 'b':
                    at = Balanced(at, pattern[from + 2], pattern[from + 3]);
                    if (at < 0) return -1;
                    from += 4;
                    continue;
                case (byte)'%' when from + 2 < pattern.Length && pattern[from + 1] == 'f':
                    var behind = ItemEnd(from + 2);
                    var (before, after) = (at == 0 ? (byte)0 : text[at - 1], at == text.Length ? (byte)0 : text[at]);
                    if (Fits(before, from + 2, behind) || !Fits(after, from + 2, behind)) return -1;
                    from = behind;
                    continue;
            }
            var next = ItemEnd(from);
            switch (next < pattern.Length ? pattern[next] : 0)
            {
                case '?':
                    if (FitsAt(at, from, next) && Match(at + 1, next + 1, depth + 1) is >= 0 and var end) return end;
                    from = next + 1;
                    continue;
                case '*': return Longest(at, 0, from, next, depth);
                case '+': return Longest(at, 1, from, next, depth);
                case '-': return Shortest(at, from, next, depth);
            }
            if (!FitsAt(at, from, next)) return -1;
            at++;
            from = next;
        }
        return at;
    }

    int Longest(int at, int least, int item, int itemEnd, int depth)
    {
        var count = 0;
        while (FitsAt(at + count, item, itemEnd)) count++;
        for (; count >= least; count--)
            if (Match(at + count, itemEnd + 1, depth + 1) is >= 0 and var end) return end;
        return -1;
    }

    int Shortest(int at, int item, int itemEnd, int depth)
    {
        for (; ; at++)
        {
            if (Match(at, itemEnd + 1, depth + 1) is >= 0 and var end) return end;
            if (!FitsAt(at, item, itemEnd)) return -1;
        }
    }

    int Balanced(int at, byte open, byte close)
    {
        if (at >= text.Length || text[at] != open) return -1;
        for (var level = 1; ++at < text.Length;)
        {
            Count();
            if (text[at] == close && --level == 0) return at + 1;
            if (text[at] == open && open != close) level++;
        }
        return -1;
    }

    /// <summary>Behind a letter, a class or a set.</summary>
    readonly int ItemEnd(int from)
    {
        if (pattern[from] == '%') return Math.Min(from + 2, pattern.Length);
        if (pattern[from] != '[') return from + 1;
        from++;
        if (from < pattern.Length && pattern[from] == '^') from++;
        // A bracket that comes first is one of the set.
        do from += from < pattern.Length && pattern[from] == '%' ? 2 : 1;
        while (from < pattern.Length && pattern[from] != ']');
        return Math.Min(from + 1, pattern.Length);
    }

    bool FitsAt(int at, int item, int itemEnd)
    {
        Count();
        return at < text.Length && Fits(text[at], item, itemEnd);
    }

    readonly bool Fits(byte letter, int item, int itemEnd) => pattern[item] switch
    {
        (byte)'.' => true,
        (byte)'%' => itemEnd - item > 1 && FitsClass(letter, pattern[item + 1]),
        (byte)'[' => FitsSet(letter, pattern[(item + 1)..Math.Max(item + 1, itemEnd - 1)]),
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
            's' => sign is ' ' or (>= '\t' and <= '\r'),
            'c' => letter is < 32 or 127,
            'g' => letter is > 32 and < 127,
            'p' => letter is > 32 and < 127 && !char.IsAsciiLetterOrDigit(sign),
            _ => null,
        };
        return fits is null ? letter == name : fits != char.IsAsciiLetterUpper((char)name);
    }

    void Count()
    {
        if (++steps > MostSteps) throw new LuaError("the search for this pattern takes too long");
    }
}
