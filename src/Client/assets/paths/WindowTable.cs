/*
 * Turns the embedded text into a table from window names to template paths, in one pass from top
 * to bottom. Lines that start with '+' define shared template lists, other unindented lines set
 * the current folder, and indented lines name windows in that folder. A folder or shared list
 * therefore applies only to windows below it.
 */
namespace Client;

/// <summary>Reads windows.txt, which says what its lines mean.</summary>
static class WindowTable
{
    const string File = "windows.txt";

    public static Dictionary<string, string[]> Read()
    {
        using var reader = new StreamReader(typeof(WindowTable).Assembly.GetManifestResourceStream(File)!);
        return Read(reader.ReadToEnd());
    }

    /// <exception cref="FormatException">Names the line that is wrong.</exception>
    public static Dictionary<string, string[]> Read(string text)
    {
        var windows = new Dictionary<string, string[]>();
        var frames = new Dictionary<string, string[]>();
        var folder = "";
        var row = 0;
        foreach (var line in text.Split('\n'))
        {
            row++;
            var words = line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0 || line[0] == '#') continue;
            // The key keeps its '+', so Add puts the sign back to look the list up.
            if (line[0] == '+') frames[words[0]] = [.. words[1..].Select(TemplateOf)];
            else if (line[0] != ' ') folder = line.Trim();
            else foreach (var word in words) Add(word);
        }
        return windows;

        // In the folder "ui", the word "Shop=Main+Wide" gives the key "Shop" with "ui/Main.prefab"
        // first and then the templates of "+Wide". A plain "Shop" gives only "ui/Shop.prefab".
        void Add(string word)
        {
            var (window, shared) = Cut(word, '+');
            var (name, file) = Cut(window, '=');
            string[] more = [];
            if (shared.Length > 0 && !frames.TryGetValue("+" + shared, out more!)) throw Wrong($"there is no \"+{shared}\"");
            if (!windows.TryAdd(name, [TemplateOf($"{folder}/{(file.Length > 0 ? file : name)}"), .. more])) throw Wrong($"{name} stands there twice");
        }

        FormatException Wrong(string what) => new($"{File}:{row}: {what}");
    }

    static string TemplateOf(string path) => path + ".prefab";

    static (string Before, string After) Cut(string word, char mark)
    {
        var at = word.IndexOf(mark);
        return at < 0 ? (word, "") : (word[..at], word[(at + 1)..]);
    }
}
