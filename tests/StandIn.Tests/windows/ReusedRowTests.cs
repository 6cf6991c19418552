using System.Runtime.CompilerServices;
using Client;
using Engine;

namespace StandIn.Tests;

/// <summary>Lists reuse their rows. A row must only show its current data, and nothing of the previous data.</summary>
public sealed class ReusedRowTests : StoppedClockWalk
{
    const int MinLists = 80;

    /// <summary>Windows that change their rows after filling them, to mark the selected one or to name a hero.</summary>
    static readonly string[] excludedWindows = [WndNameDefine.CHOOSE_TITLE_WND, WndNameDefine.FAVOR_WND, WndNameDefine.FRIEND_WND, WndNameDefine.TREAT_WND];

    [Fact]
    public void Reused_row_looks_like_a_new_one()
    {
        List<string> wrong = [];
        var lists = 0;
        HashSet<string> seen = [];
        foreach (var view in AllWindows().Except(excludedWindows).SelectMany(ViewsOf))
        {
            if (Open(view) is not { } window) continue;
            if (view.Button.Length == 0) seen.Clear();
            foreach (var list in window.Node.GetAll<QorGridList>())
            {
                if (list.IsDestroyed || !list.Node.ActiveInHierarchy || list.getDatas() is not { Length: > 1 } data || !seen.Add($"{list.Node.Path} {data[0].GetType()}"))
                    continue;
                lists++;
                object[] turned = [.. data.Reverse()];
                var used = ShowAndDescribe(list, turned);
                if (list.IsDestroyed) continue;
                DropCells(list, 0);
                var fresh = ShowAndDescribe(list, turned);
                if (list.IsDestroyed) continue;
                if (turned.FirstOrDefault(one => used[one] != fresh[one] && used[one] != "" && fresh[one] != "") is { } odd)
                    wrong.Add($"{view} {list.Node.Name}: a reused row shows \"{used[odd]}\", a new one \"{fresh[odd]}\"");
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
        Assert.True(lists >= MinLists, $"only {lists} lists were tested");
    }

    Dictionary<object, string> ShowAndDescribe(QorGridList list, object[] data)
    {
        list.SetData(data);
        Run(40);
        return data.Distinct().ToDictionary(static one => one, one => list.IsDestroyed ? "" : DescribeRow(list, one));
    }

    /// <summary>Returns the texts and colours of a row. They are sorted, since the order of a row's parts may depend on its earlier data.</summary>
    static string DescribeRow(QorGridList list, object data)
    {
        if (list.GetAllCells().Find(cell => Equals(cell.GetData(), data)) is not { } cell) return "";
        return string.Join(' ', VisibleWidgets(cell.Node).Select(static widget => widget is UILabel label ? $"{label.Text} {DescribeWidget(label)}" : DescribeWidget(widget))
            .Where(static words => words.Length > 0).Order(StringComparer.Ordinal));
    }

    [UnsafeAccessor(UnsafeAccessorKind.Method, Name = "DropCells")]
    static extern void DropCells(QorGridList list, int from);
}
