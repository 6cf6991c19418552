namespace Client;

/// <summary>Registers windows in the constructors of managers: <c>regist&lt;MallWnd&gt;(WndNameDefine.MALL_WND);</c></summary>
public static class WndRegistration
{
    /// <summary>
    /// The window's class is added to its template, filled with the arguments of the opening, and destroyed when it closes.
    /// </summary>
    /// <param name="prepare">Runs before the window is filled, with the templates in the order of windows.txt.</param>
    /// <param name="layer">Where the window hangs; the layer of windows if not told.</param>
    public static void regist<T>(string wndName, Action<T, Template[]>? prepare = null, Func<UIManager, Node?>? layer = null) where T : BaseWnd, new()
    {
        // The window manager destroys what is left of a window by itself.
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
