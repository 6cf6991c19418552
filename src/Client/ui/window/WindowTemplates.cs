namespace Client;

/// <summary>The templates of the windows that the start of the game needs.</summary>
static class WindowTemplates
{
    public static string[] Of(string name) => name switch
    {
        "top_dialog" => ["Prefabs/UI/MessageBox/MessageBox.prefab"],
        "BlurWnd" => ["Prefabs/UI/Loading/Blur.prefab"],
        "BlackWnd" => ["Prefabs/UI/UIbg/BlackPanel.prefab"],
        "LoadingWnd" or "TearingWnd" => [$"Prefabs/UI/Loading/{name}.prefab"],
        _ => [$"Prefabs/UI/Login/{name}.prefab"],
    };
}
