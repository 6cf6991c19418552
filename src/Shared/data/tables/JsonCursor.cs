using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using System.Text;

namespace Proto;

/// <summary>
/// Reads JSON text in UTF-8 step by step, and only creates objects for the values that are needed. With Utf8JsonReader, loading a table takes 40 to
/// 50 % longer.
/// </summary>
ref struct JsonCursor(byte[] text, int at = 0)
{
    const int MaxNesting = 64;

    readonly byte[] text = text;
    public int At = at;

    public readonly char Here => (uint)At < (uint)text.Length ? (char)text[At] : '\0';

    public readonly bool IsNumber => Here is '-' or (>= '0' and <= '9');

    public readonly FormatException SyntaxError(string problem)
    {
        var before = text.AsSpan(0, Math.Min(At, text.Length));
        var line = before.Count((byte)'\n') + 1;
        var column = Encoding.UTF8.GetCharCount(before[(before.LastIndexOf((byte)'\n') + 1)..]) + 1;
        return new FormatException($"{problem} at line {line}, column {column}");
    }

    /// <summary>Inlined for speed. There is usually at most one space, so the slower SkipLongWhitespace is rarely called.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void SkipWhitespace()
    {
        if (Here == ' ') At++;
        if (Here <= ' ') SkipLongWhitespace();
    }

    void SkipLongWhitespace()
    {
        var at = At;
        while ((uint)at < (uint)text.Length && text[at] is (byte)' ' or (byte)'\n' or (byte)'\r' or (byte)'\t') at++;
        At = at;
    }

    /// <summary>Moves into a list or object. If the list or object is empty, returns false and moves past it.</summary>
    public bool Enter(char close)
    {
        At++;
        SkipWhitespace();
        if (Here != close) return true;
        At++;
        return false;
    }

    /// <summary>Moves to the next item. After the last item, returns false and leaves the list or object.</summary>
    public bool Next(char close)
    {
        SkipWhitespace();
        var here = Here;
        if (here != ',' && here != close) throw SyntaxError($"\",\" or \"{close}\" is expected");
        At++;
        if (here == close) return false;
        SkipWhitespace();
        return true;
    }

    public string Name()
    {
        if (Here != '"') throw SyntaxError("a name in quotes is expected");
        var name = String();
        SkipColon();
        return name;
    }

    /// <summary>If the current member has the given name, moves to its value and returns true. Otherwise, returns false without moving.</summary>
    public bool TrySkipName(string name)
    {
        var rest = text.AsSpan(Math.Min(At, text.Length));
        if (rest.Length < name.Length + 2 || rest[0] != '"' || rest[name.Length + 1] != '"') return false;
        if (!Ascii.Equals(rest.Slice(1, name.Length), name)) return false;
        At += name.Length + 2;
        SkipColon();
        return true;
    }

    void SkipColon()
    {
        SkipWhitespace();
        if (Here != ':') throw SyntaxError("\":\" is expected");
        At++;
        SkipWhitespace();
    }

    /// <summary>Skips a value, but checks its syntax.</summary>
    public void Skip(int depth = 0)
    {
        if (depth > MaxNesting) throw SyntaxError("the nesting is too deep");
        switch (Here)
        {
            case '"': SkipString(); break;
            case '{': SkipObject(depth); break;
            case '[': SkipList(depth); break;
            case 't': SkipLiteral("true"u8); break;
            case 'f': SkipLiteral("false"u8); break;
            case 'n': SkipLiteral("null"u8); break;
            default: Number(); break;
        }
    }

    void SkipObject(int depth)
    {
        for (var more = Enter('}'); more; more = Next('}')) SkipMember(depth + 1);
    }

    public void SkipMember(int depth = 0)
    {
        if (Here != '"') throw SyntaxError("a name in quotes is expected");
        SkipString();
        SkipColon();
        Skip(depth);
    }

    void SkipList(int depth)
    {
        for (var more = Enter(']'); more; more = Next(']')) Skip(depth + 1);
    }

    void SkipLiteral(ReadOnlySpan<byte> literal)
    {
        if (!text.AsSpan(At).StartsWith(literal)) throw SyntaxError("a value is expected");
        At += literal.Length;
    }

    void SkipString()
    {
        At++;
        while (SkipUnescaped() == '\\') ReadEscape();
        At++;
    }

    /// <summary>Moves to the next escape sequence or to the end of the string, and returns the character there.</summary>
    char SkipUnescaped()
    {
        var length = UnescapedLength(text.AsSpan(At));
        if (length < 0) throw SyntaxError("the string has no closing quotation mark");
        At += length;
        return (char)text[At];
    }

    /// <summary>
    /// Returns the number of bytes before the next quotation mark or backslash, or -1 if there is none. For the short texts that are usual in tables,
    /// this is faster than the library's search.
    /// </summary>
    static int UnescapedLength(ReadOnlySpan<byte> rest)
    {
        const byte quote = (byte)'"', escape = (byte)'\\';
        if (rest.Length < Vector256<byte>.Count) return rest.IndexOfAny(quote, escape);
        var start = Vector256.Create(rest);
        var ends = Vector256.Equals(start, Vector256.Create(quote)) | Vector256.Equals(start, Vector256.Create(escape));
        return ends != Vector256<byte>.Zero
            ? BitOperations.TrailingZeroCount(ends.ExtractMostSignificantBits())
            : rest.IndexOfAny(quote, escape);
    }

    char ReadEscape()
    {
        At++;
        var code = Here;
        At++;
        switch (code)
        {
            case '"' or '\\' or '/': return code;
            case 'b': return '\b';
            case 'f': return '\f';
            case 'n': return '\n';
            case 'r': return '\r';
            case 't': return '\t';
            case 'u' when At + 4 <= text.Length && ushort.TryParse(text.AsSpan(At, 4), NumberStyles.AllowHexSpecifier, null, out var letter):
                At += 4;
                return (char)letter;
            default:
                At -= 2;
                throw SyntaxError("a valid escape sequence is expected");
        }
    }

    public string String()
    {
        At++;
        var from = At;
        if (SkipUnescaped() == '"') return Encoding.UTF8.GetString(text, from, At++ - from);

        var made = new StringBuilder();
        while (true)
        {
            made.Append(Encoding.UTF8.GetString(text, from, At - from));
            if (Here == '"') break;
            made.Append(ReadEscape());
            from = At;
            SkipUnescaped();
        }
        At++;
        return made.ToString();
    }

    public ReadOnlySpan<byte> Number()
    {
        var from = At;
        if (Here == '-') At++;
        if (Here == '0') At++;
        else SkipDigits();
        if (Here == '.')
        {
            At++;
            SkipDigits();
        }
        if (Here is 'e' or 'E')
        {
            At++;
            if (Here is '+' or '-') At++;
            SkipDigits();
        }
        return text.AsSpan(from, At - from);
    }

    void SkipDigits()
    {
        var at = At;
        while ((uint)at < (uint)text.Length && char.IsAsciiDigit((char)text[at])) at++;
        if (at == At) throw SyntaxError("a value is expected");
        At = at;
    }
}
