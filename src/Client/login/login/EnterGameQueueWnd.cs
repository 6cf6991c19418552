namespace Client;

/// <summary>The player's place in the queue before a full server.</summary>
public sealed partial class EnterGameQueueWnd : BaseWnd
{
    [Node] UILabel queueLb;

    int place;

    protected override void InitData(object?[] list) => place = list.FirstOrDefault() as int? ?? 0;

    protected override void initWnd() => queueLb.Text = $"{place}";
}
