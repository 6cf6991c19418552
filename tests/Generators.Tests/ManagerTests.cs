using System.Globalization;
using System.Reflection;
using Generators.Tests.Declarations;

namespace Generators.Tests;

public class ManagerTests
{
    const BindingFlags StaticMembers = BindingFlags.Static | BindingFlags.NonPublic | BindingFlags.Public;

    static readonly string list = File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "managers.txt"));

    static string[][] ReadSection(string name) =>
        list[list.IndexOf($"[{name}]", StringComparison.Ordinal)..].Split('\n').Skip(1).TakeWhile(line => line.Contains(' ')).Select(line => line.Split(' ')).ToArray();

    [Fact]
    public void Managers_are_created_in_the_listed_order()
    {
        var batches = Enumerable.Range(1, 4).Select(i => ReadSection($"batch {i}")).ToArray();
        Assert.Equal(["PathManager", "ServerListManager", "RoleManager", "EventCenterManager"], batches.Select(b => b[0][1]));

        var classes = ReadSection("filled by the game entry").Concat(ReadSection("made on first use")).Concat(batches.SelectMany(b => b)).Select(line => line[1]).ToArray();
        var game = Load(classes.Append("LoginData"));
        var made = (List<string>)game.GetType("Client.Made")!.GetField("Names")!.GetValue(null)!;
        var hook = game.GetType("Client.GameHook")!;
        for (var i = 0; i < 4; i++)
        {
            made.Clear();
            hook.GetMethod($"CreateBatch{i + 1}", StaticMembers)!.Invoke(null, null);
            Assert.Equal(batches[i].Select(line => line[1]), made);
        }
        var fields = game.GetType("Client.Global")!.GetFields(StaticMembers);
        Assert.Equal(classes.Length, fields.Length);
        Assert.Equal(batches.Sum(b => b.Length), fields.Count(f => f.GetValue(null) is not null));
    }

    [Fact]
    public void Missing_class_is_an_error_at_its_line_in_the_list()
    {
        var error = Assert.Single(Compiled.Errors("", [new ManagerGenerator()], ("core/managers.txt", "[made on first use]\nresouceMgr ResourceManager")));
        Assert.Equal(("managers.txt", 1), (error.Location.GetMappedLineSpan().Path, error.Location.GetMappedLineSpan().StartLinePosition.Line));
        Assert.Contains("ResourceManager", error.GetMessage(CultureInfo.InvariantCulture));
    }

    [Theory]
    [InlineData("[batch 1]\na A b", "MGR001 2:1")]
    [InlineData("[start]\nnoMgr.start", "MGR001 2:1")]
    public void Invalid_lines_are_errors_at_their_location(string text, string errors) =>
        Assert.Equal(errors, Generated.From(new ManagerGenerator(), ("a/managers.txt", text)).Errors());

    /// <summary>Compiles stand-ins for the given manager classes together with the generated code.</summary>
    static Assembly Load(IEnumerable<string> classes)
    {
        var calls = string.Concat(list.Split('\n').Where(line => line.Contains('.') && !line.Contains(' ')).Select(line => line[(line.LastIndexOf('.') + 1)..])
            .Distinct().Select(name => $"public void {name}() {{ }} "));
        var stubs = classes.Select(name => $$"""
            public class {{name}}
            {
                public static {{name}} Instance { get { Made.Names.Add("{{name}}"); return new(); } }
                {{calls}}
            }
            """);
        var code = "namespace Client; public static class Made { public static System.Collections.Generic.List<string> Names = new(); }\n" + string.Join("\n", stubs);
        return Compiled.Load(code, [new ManagerGenerator()], ("core/managers.txt", list));
    }
}
