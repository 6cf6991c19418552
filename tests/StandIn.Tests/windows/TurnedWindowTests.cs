using System.Text.RegularExpressions;
using Client;

namespace StandIn.Tests;

/// <summary>The content of a selected tab or row must not depend on the previous selection.</summary>
public sealed partial class TurnedWindowTests : WindowWalk
{
    /// <summary>The minimum number of views that the test must find. If it finds fewer, the buttons no longer switch views.</summary>
    const int MinViews = 40;

    /// <summary>Windows in which each click adds to a selection, such as a team.</summary>
    static readonly string[] selectionWindows =
    [
        WndNameDefine.AUTO_BENEFIT_CHANGEMEMBER_WND, WndNameDefine.GUILDTERRITORY_GUARDHERO_WND, WndNameDefine.EXPEDITION_PREPARE_WND, WndNameDefine.SALLY_INFO_WND,
        WndNameDefine.HEROBATCH_WND, WndNameDefine.BATTLE_PREPARE_WND, WndNameDefine.BUILDING_GARRISON_WND, WndNameDefine.EXPLORE_PREPARE_WND,
    ];

    [Fact(Explicit = true)]
    public void Window_views_do_not_depend_on_earlier_choices()
    {
        List<string> wrong = [];
        var count = 0;
        foreach (var name in AllWindows().Except(selectionWindows))
        {
            foreach (var alike in ViewsOf(name).Skip(1).ToArray().GroupBy(static view => Number().Replace(view.Button, "")).Where(static alike => alike.Count() > 1))
            {
                View[] views = [.. alike];
                count += views.Length;
                var straight = views.ToDictionary(static view => view, view => Open(view) is { } window ? DescribeWindow(window) : []);
                if (Open(name) is null) continue;
                foreach (var view in views.Concat(views.Reverse().Skip(1)).Append(views[^1]))
                {
                    if (!SwitchView(name, view.Button) || Windows.getWndByname(name) is not { } window) continue;
                    var description = DescribeWindow(window);
                    var odd = straight[view].Except(description).Concat(description.Except(straight[view])).ToHashSet();
                    if (odd.Count > 0)
                        wrong.AddRange(LastingDifferences(view, description, odd).Take(3).Select(line => $"{view} differs after another view was open: {line}"));
                }
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong.Distinct()));
        Assert.True(count >= MinViews, $"only {count} views were found");
    }

    /// <summary>
    /// Some windows look different each time that they open. A difference therefore only counts if it remains when the view is opened again.
    /// </summary>
    HashSet<string> LastingDifferences(View view, HashSet<string> description, HashSet<string> odd)
    {
        for (var again = 0; again < 2 && odd.Count > 0 && Open(view) is { } window; again++)
        {
            var next = DescribeWindow(window);
            odd.RemoveWhere(line => description.Contains(line) == next.Contains(line));
        }
        return odd;
    }

    [GeneratedRegex(@"\[[^\]]*\]|#\d+|\d+$")]
    private static partial Regex Number();
}
