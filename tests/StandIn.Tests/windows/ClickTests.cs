using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>
/// Clicks the buttons of each window, and compares the requests and windows that follow with a file in the folder "clicks". "./test --accept" updates
/// the files after an intended change.
/// </summary>
public abstract partial class ClickTests(int part) : StoppedClockWalk
{
    /// <summary>The number of classes that share the windows, so that they can run in parallel.</summary>
    const int Parts = 4;
    const int MaxButtons = 80, MaxEffects = 4, MaxListed = 3, MaxNumbers = 3;

    /// <summary>Methods that the test replaces while it clicks, so that the window stays open and the player does not change.</summary>
    static readonly (Type Owner, string Method)[] recordedMethods =
    [
        .. blockedMethods, (typeof(FlyTipsWord), nameof(FlyTipsWord.showSystemTips)),
    ];

    /// <summary>Typed into empty text fields. Otherwise, many buttons would only ask for a text.</summary>
    const string SampleText = "Soup";

    readonly List<string> effects = [];
    bool hasOpenedTip;

    [Fact]
    public void Clicks_have_the_same_effects_as_in_the_saved_files() =>
        new WindowRecord("clicks").Compare(AllWindows().Where(IsIncluded).ToDictionary(static name => name, EffectsIn), IsIncluded);

    /// <summary>Windows whose buttons send web requests, which fail in tests after different times.</summary>
    static readonly string[] excludedWindows = [.. ExitWindows, "InheritWnd"];

    bool IsIncluded(string window) => !excludedWindows.Contains(window) && window.Sum(static letter => letter) % Parts == part;

    string EffectsIn(string window)
    {
        if (!window.StartsWith("Battle", StringComparison.Ordinal)) LeaveBattle();
        if (Open(window) is null) return "";
        List<string> lines = [];
        ClickAll(window, [], [], lines);
        return lines.Count == 0 ? "" : string.Join('\n', lines) + "\n";
    }

    /// <summary>Ends the battle that an earlier window has started, since many buttons are disabled during battles.</summary>
    void LeaveBattle()
    {
        if (!BattleManager.Instance.IsInbattleScene && !SceneManager.Instance.getIsInBattleScene()) return;
        BattleManager.Instance.OnInterruptLeaveBattle();
        Windows.hideAll();
        WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
        SpinUntil(static () => SceneManager.Instance.P_IsInMainCity && UICenterManager.Instance.p_mainWnd is { Node.ActiveInHierarchy: true } && !LoadingManager.Instance.ActiveTypes.Any(), "the city did not load");
    }

    /// <summary>Clicks all visible buttons, and then those that only a click on a tab shows.</summary>
    /// <param name="way">The tabs that lead to the current view.</param>
    void ClickAll(string window, string[] way, HashSet<string> known, List<string> lines)
    {
        foreach (var button in TabsOf(window).Where(known.Add).ToArray())
        {
            if (known.Count > MaxButtons) return;
            if (Find(window, button) is null && !Return(window, way)) return;
            if (Find(window, button) is not { } node) continue;
            var found = Click(node);
            if (found.Length > 0)
                AddLine(lines, ShortName(button), $" -> {string.Join(", ", found.Take(MaxEffects))}{(found.Length > MaxEffects ? $" and {found.Length - MaxEffects} more" : "")}");
            if (!hasOpenedTip) ClickAll(window, [.. way, button], known, lines);
        }
    }

    /// <summary>Adds a line, unless the same button in another row of the list already has the same effect.</summary>
    static void AddLine(List<string> lines, string button, string effect)
    {
        var name = RowIds().Replace(button, "");
        if (!lines.Exists(line => line.EndsWith(effect, StringComparison.Ordinal) && RowIds().Replace(line[..^effect.Length], "") == name))
            lines.Add(button + effect);
    }

    [GeneratedRegex(@"\[.*?\]")]
    private static partial Regex RowIds();

    /// <summary>Leaves out all nodes except list rows and the button itself.</summary>
    static string ShortName(string button)
    {
        var path = button[(button.IndexOf(' ') + 1)..].Split('/');
        return string.Join('/', path.SkipLast(1).Where(static node => node.EndsWith(']')).Append(path[^1])).Replace("[]", "");
    }

    bool Return(string window, string[] way)
    {
        if (Open(window) is null) return false;
        foreach (var tab in way)
            if (Find(window, tab) is { } node) Click(node);
        return true;
    }

    string[] Click(Node button)
    {
        GameRandom.SetSeed(1);
        effects.Clear();
        foreach (var field in button.GetInParents<BaseWnd>()?.Node.GetAll<UIInput>() ?? []) if (field.Value.Length == 0) field.Value = SampleText;
        var slots = recordedMethods.SelectMany(static each => MethodSlots.Of(each.Owner, each.Method)).ToArray();
        foreach (var slot in slots) slot.Fill((_, arguments) => Record(slot.Method, arguments));
        try
        {
            new Hand(World).Click(button);
            Run(20);
        }
        finally
        {
            foreach (var slot in slots) slot.Fill(null);
        }
        hasOpenedTip = TipsManager.Instance.GetIsHadTip();
        TipsManager.Instance.CloseAll();
        return [.. effects];
    }

    object? Record(MethodInfo method, object?[] arguments)
    {
        var effect = method.Name switch
        {
            nameof(NetWorkManager.SendMsg) => arguments[0] is base_message message ? RandomRequests.Describe(message) : null,
            nameof(PopWindowManager.open) => DescribeOpening(arguments),
            nameof(FlyTipsWord.showSystemTips) => $"\"{arguments[0]}\"",
            _ => method.DeclaringType == typeof(PopWindowManager) ? null : method.Name,
        };
        if (effect is not null) effects.Add(effect);
        return method.ReturnType == typeof(bool) ? false : null;
    }

    string? DescribeOpening(object?[] arguments)
    {
        var list = arguments[1] as object?[] ?? [];
        if (list is not [DialogVo question]) return $"{arguments[0]}({string.Join(", ", list.Where(static each => each is not Delegate).Select(Describe))})";
        // Answers questions with "yes", and records what follows. The limit ends questions that come again after each answer, such as after a network error.
        effects.Add("asks");
        if (effects.Count <= MaxEffects) (question.btnLeftFunc ?? question.btnMidFunc)?.Invoke(new MessageResult());
        return null;
    }

    static string Describe(object? value) => value switch
    {
        null => "null",
        string or bool or IFormattable => $"{value}".ReplaceLineEndings("\\n"),
        packobject => RandomRequests.Describe(value),
        BaseData creature => $"{(creature.getValueInt64(AttrKeyDefine.ATTR_ID) is var id and not 0 ? id : creature.getValueInt64(AttrKeyDefine.ATTR_PROTOID))}",
        ItemVo item => $"{item.getValueInt64(ItemAttrKey.ITEM_ATTR_ID)}",
        IEnumerable list => $"[{string.Join(' ', list.Cast<object?>().Take(MaxListed).Select(Describe))}]",
        _ => $"{value.GetType().Name} {string.Join(' ', NumbersOf(value).Take(MaxNumbers))}",
    };

    /// <summary>The first numbers of an object, one of which is usually its ID.</summary>
    static IEnumerable<object?> NumbersOf(object value) => value.GetType().GetFields().Where(static field => !field.IsStatic && IsNumber(field.FieldType)).Select(field => field.GetValue(value))
        .Concat(value.GetType().GetProperties().Where(static property => IsNumber(property.PropertyType)).Select(property => property.GetValue(value)));

    static bool IsNumber(Type type) => type == typeof(int) || type == typeof(long);
}

public sealed class Click1Tests() : ClickTests(0);
public sealed class Click2Tests() : ClickTests(1);
public sealed class Click3Tests() : ClickTests(2);
public sealed class Click4Tests() : ClickTests(3);
