namespace Client;

/// <summary>
/// Reads the names that a publisher's services have for things of the game. Each line has a token and the things that it stands for.
/// </summary>
[NotForScripts]
static class TokenList
{
    public static Dictionary<string, string> Read(string file)
    {
        using var reader = new StreamReader(typeof(TokenList).Assembly.GetManifestResourceStream(file)!);
        var tokens = new Dictionary<string, string>();
        while (reader.ReadLine() is { } line)
        {
            if (line.StartsWith('#') || line.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var token, .. var names]) continue;
            foreach (var name in names) tokens.Add(name, token);
        }
        return tokens;
    }
}
