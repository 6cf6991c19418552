namespace Client;

public sealed partial class PopWindowManager
{
    Node? blur;
    Node? black;
    Node? tearing;
    Node? touchEffect;

    /// <summary>The shared parts of windows are there.</summary>
    public bool IsReady { get; private set; }

    public void createBlurLayer(object? asset) => CreateLayer(ref blur, asset, UIManager.Instance.wndLayer);

    public void createBlackLayer(object? asset) => CreateLayer(ref black, asset, UIManager.Instance.wndLayer);

    public void createTearingLayer(object? asset) => CreateLayer(ref tearing, asset, UIManager.Instance.wndLayer);

    public void CreateTouchEffect(object? asset)
    {
        CreateLayer(ref touchEffect, asset, UIManager.Instance.uiEffectLayer);
        touchEffect?.Active = true;
    }

    /// <summary>Takes the title, the ground and the motions that windows share.</summary>
    public void createBaseWndGos(object? titleNode, object? bgNode, object? actionController) =>
        IsReady = titleNode is not null && bgNode is not null && actionController is not null;

    /// <summary>Layers wait behind the windows until one needs them.</summary>
    static void CreateLayer(ref Node? layer, object? asset, Node? parent)
    {
        if (!layer.Exists() && asset is Template template) layer = template.Create(parent, active: false);
    }
}
