using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;
using static Generators.Problems;

namespace Generators;

internal sealed class Window(string constant, string name, string folder)
{
    public readonly string Constant = constant;
    public readonly string Name = name;
    /// <summary>The file name of the window's own template.</summary>
    public string File = name;
    public readonly string Folder = folder;
    public string? Music;
    public readonly List<string> Traits = [];
    public string[] Shared = [];

    public IEnumerable<string> Templates => Shared.Prepend($"{Folder}/{File}");
}

/// <summary>The content of windows.txt. The first lines of the file explain its format.</summary>
internal sealed class WindowList
{
    public const string FileName = "windows.txt";

    static readonly DiagnosticDescriptor wrongWindow = Rule("WND001", "Write a window below a folder as: CONSTANT Name, then its frames, template, song and traits");
    static readonly DiagnosticDescriptor nameTaken = Rule("WND002", "\"{0}\" is defined twice");
    static readonly DiagnosticDescriptor unknownWord = Rule("WND003", "\"{0}\" is neither a trait, a frame (+Name), a template (=Name) nor a song");
    static readonly DiagnosticDescriptor wrongTrait = Rule("WND004", "Write a trait as: trait word LIST");

    readonly Dictionary<string, string[]> frames = [];

    public Problems Problems { get; } = new();
    public List<Window> Windows { get; } = [];

    /// <summary>For each trait, the name of the generated list of windows that have it, and a note that explains the trait.</summary>
    public Dictionary<string, (string List, string Note)> Traits { get; } = [];

    public WindowList(AdditionalText file, SourceText text)
    {
        var names = new HashSet<string>();
        var folder = "";
        foreach (var line in Line.Read(file, text))
        {
            var first = line.First.Text;
            if (line.IsIndented) AddWindow(line.Words, folder, names);
            else if (first[0] == '+') frames[first] = [.. line.Words.Skip(1).Select(word => word.Text)];
            else if (first == "trait") AddTrait(line);
            else folder = first;
        }
    }

    void AddTrait(Line line)
    {
        if (line.Words.Count == 3 && Code.IsName(line.Words[2].Text)) Traits[line.Words[1].Text] = (line.Words[2].Text, line.Note);
        else Problems.Add(wrongTrait, line.First);
    }

    void AddWindow(List<Token> words, string folder, HashSet<string> names)
    {
        if (words.Count < 2 || folder.Length == 0 || !Code.IsName(words[0].Text))
        {
            Problems.Add(wrongWindow, words[0]);
            return;
        }
        foreach (var word in words.Take(2))
            if (!names.Add(word.Text)) Problems.Add(nameTaken, word, word.Text);
        var window = new Window(words[0].Text, words[1].Text, folder);
        foreach (var word in words.Skip(2))
            if (!ApplyWord(window, word.Text)) Problems.Add(unknownWord, word, word.Text);
        Windows.Add(window);
    }

    bool ApplyWord(Window window, string word)
    {
        if (word[0] == '=') window.File = word.Substring(1);
        else if (word.EndsWith(".mp3")) window.Music = word;
        else if (Traits.ContainsKey(word)) window.Traits.Add(word);
        else if (frames.TryGetValue(word, out var shared)) window.Shared = shared;
        else return false;
        return true;
    }
}
