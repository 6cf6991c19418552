using System.Text;

namespace Engine;

sealed class WordReader(NodeFile file, int row, string line)
{
    int at;

    bool IsAtEnd => at >= line.Length;

    public List<NodeToken> Read(int start)
    {
        at = start;
        return ReadWords(inParentheses: false);
    }

    List<NodeToken> ReadWords(bool inParentheses)
    {
        var words = new List<NodeToken>();
        while (true)
        {
            while (!IsAtEnd && line[at] is ' ' or ',') at++;
            if (IsAtEnd || line[at] == '#' || inParentheses && line[at] == ')') return words;
            if (line[at] == '\t')
            {
                AddError(at, "a tab: use blanks");
                at++;
                continue;
            }
            words.Add(ReadWord());
        }
    }

    NodeToken ReadWord()
    {
        var start = at;
        var text = new StringBuilder();
        var equals = -1;
        var quoted = false;
        IReadOnlyList<NodeToken> arguments = [];
        while (!IsAtEnd && line[at] is not (' ' or '\t' or ')'))
        {
            if (line[at] == '"')
            {
                quoted |= at == start;
                ReadQuoted(text);
            }
            else if (line[at] == '(')
            {
                arguments = ReadArguments();
            }
            else
            {
                if (line[at] == '=' && equals < 0 && text.Length > 0 && !quoted) equals = text.Length;
                text.Append(line[at++]);
            }
        }
        if (at == start)
        {
            AddError(at, "\")\" without \"(\"");
            at++;
        }
        // Commas are allowed between words, as in a list of arguments. Removes such a comma from the end of the word.
        var whole = quoted ? text.ToString() : text.ToString().TrimEnd(',');
        return new NodeToken
        {
            Text = whole,
            Row = row,
            Column = start + 1,
            IsQuoted = quoted,
            Key = equals < 0 ? null : whole[..equals],
            Value = equals < 0 ? whole : whole[(equals + 1)..],
            Arguments = arguments,
        };
    }

    IReadOnlyList<NodeToken> ReadArguments()
    {
        var open = at++;
        var words = ReadWords(inParentheses: true);
        if (IsAtEnd || line[at] != ')') AddError(open, "\"(\" without \")\"");
        else at++;
        return words;
    }

    void ReadQuoted(StringBuilder text)
    {
        var open = at++;
        while (!IsAtEnd && line[at] != '"')
        {
            if (line[at] == '\\' && at + 1 < line.Length)
            {
                at++;
                text.Append(line[at] == 'n' ? '\n' : line[at]);
            }
            else
            {
                text.Append(line[at]);
            }
            at++;
        }
        if (IsAtEnd) AddError(open, "the closing quote is missing");
        else at++;
    }

    void AddError(int column, string message) => file.Errors.Add(file.Name, row, column + 1, message);
}
