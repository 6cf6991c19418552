namespace Client;

/// <summary>Lets managers register their windows in their constructors: <c>regist&lt;MallWnd&gt;(WndNameDefine.MALL_WND);</c></summary>
public static class WndRegistration
{
    /// <summary>Registers a window. When it opens, a component of the given class is added to the window's node and receives the arguments.</summary>
    /// <param name="prepare">Called before the window is filled, with the window's templates in the order of windows.txt.</param>
    /// <param name="layer">Returns the window's parent node. Null uses the layer for windows.</param>
    public static void regist<T>(string wndName, Action<T, Template[]>? prepare = null, Func<UIManager, Node?>? layer = null) where T : BaseWnd, new()
    {
        // Uses an empty close handler, since PopWindowManager itself destroys the window.
        PopWindowManager.Instance.registFunc(wndName, Open, _ => { });

        BaseWnd Open(Template[] templates, object?[]? list)
        {
            var ui = UIManager.Instance;
            var window = templates[0].Create(layer is null ? ui.wndLayer : layer(ui)).Add<T>();
            if (templates is [_, var frame, ..]) window.SetFrame(frame);
            prepare?.Invoke(window, templates);
            window.setData(list);
            return window;
        }
    }
}
