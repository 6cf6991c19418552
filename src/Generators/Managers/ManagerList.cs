using System;
using System.Collections.Generic;
using System.Linq;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Text;

namespace Generators;

/// <summary>The content of managers.txt: the singletons of each section, the methods to call on them, and the lines with errors.</summary>
sealed class ManagerList
{
    public const string FileName = "managers.txt";

    public List<(string Section, string Field, string Class, int Line)> Singletons { get; } = new();

    /// <summary>
    /// The calls that the game makes when a session starts or ends, such as "soundMgr.init". If <c>Global</c> has no field for the class, the call
    /// looks like "LoginData.Instance.doClean".
    /// </summary>
    public List<(string Section, string Target, string Method)> Steps { get; } = new();

    public List<(string Message, LinePositionSpan Place)> Errors { get; } = new();

    public static ManagerList Parse(SourceText text)
    {
        var list = new ManagerList();
        var section = "";
        foreach (var line in text.Lines)
        {
            var words = line.ToString().Split(' ').Where(w => w.Length > 0).ToArray();
            if (words.Length == 0 || words[0][0] == '#') continue;
            if (words[0][0] == '[') section = line.ToString().Trim().Trim('[', ']');
            else if (words.Length == 2) list.Singletons.Add((section, words[0], words[1], line.LineNumber + 1));
            else if (words.Length != 1 || !list.AddStep(section, words[0]))
                list.Errors.Add(($"\"{line}\" is neither a field and its class nor a method of a known field (field.method)",
                    new LinePositionSpan(new LinePosition(line.LineNumber, 0), new LinePosition(line.LineNumber, line.Span.Length))));
        }
        return list;
    }

    bool AddStep(string section, string call)
    {
        var dot = call.LastIndexOf('.');
        if (dot <= 0) return false;
        var (target, method) = (call.Substring(0, dot), call.Substring(dot + 1));
        if (!target.EndsWith(".Instance", StringComparison.Ordinal) && !Singletons.Exists(s => s.Field == target)) return false;
        Steps.Add((section, target, method));
        return true;
    }
}
