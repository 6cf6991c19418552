namespace Client;

/// <summary>Registers windows in the constructors of managers: <c>regist&lt;MallWnd&gt;(WndNameDefine.MALL_WND);</c></summary>
public static class WndRegistration
{
    /// <summary>Registers a window. Its class is added to its template, filled with the arguments, and destroyed when the window closes.</summary>
    /// <param name="prepare">Runs before the window is filled. Receives the templates in the order of windows.txt.</param>
    /// <param name="layer">Returns the parent of the window. Null means the window layer.</param>
    public static void regist<T>(string wndName, Action<T, Template[]>? prepare = null, Func<UIManager, Node?>? layer = null) where T : BaseWnd, new()
    {
        // Registers an empty close handler, since the window manager itself destroys what remains of a window.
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
