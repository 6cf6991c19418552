namespace Client;

/// <summary>A tip with a title and a text on a plate, which grows with it. A tap anywhere closes it.</summary>
public abstract partial class PlainTip : BaseComponent, ITipPanel
{
    const int Padding = 24;

    [Node] Node clickArea;
    [Node] UISprite bg;
    [Node] UILabel nameLb;
    [Node] UILabel desLb;

    /// <summary>Where the text begins below a title.</summary>
    float? textTop;

    protected abstract void Close();

    protected override void onCreated()
    {
        base.onCreated();
        clickArea.OnClick(Close);
    }

    protected void Show(string name, string text)
    {
        (nameLb.Text, desLb.Text) = (name, text);
        textTop ??= desLb.Node.LocalPosition.Y;
        var top = name.Length > 0 ? textTop.Value : -Padding;
        desLb.Node.LocalPosition = desLb.Node.LocalPosition with { Y = top };
        bg.Height = Padding + (int)-top + (text.Length > 0 ? desLb.Height : 0);
    }

    protected static string Localized(string? key) => string.IsNullOrEmpty(key) ? "" : Text(key);

    public Node GetTouchArea() => bg.Node;
    public float getWidth() => bg.Width;
    public float getHeight() => bg.Height;
}
