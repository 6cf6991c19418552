namespace Client;

/// <summary>Shows the reason why the game cannot start, on an otherwise empty loading screen. Works without a configuration.</summary>
public static class StartErrorScreen
{
    /// <summary>The message is enlarged, because the window is small and contains nothing else.</summary>
    const float Size = 1.5f;

    public static void Open(string reason)
    {
        var level = GameTemplates.Shared.Create(SceneFiles.Login, active: false);
        var screen = level.Child("DefalutLoad");
        screen.SetParent(null);
        // This also destroys the launcher.
        level.DestroyNow();
        CoverScreen.Apply(screen);
        foreach (var part in (string[])["Texture", "par", "logotexture", "version"]) screen.Child(part).Active = false;
        var alert = screen.Child("Alert");
        var shown = alert.Child("MessageBox/actionnode/shownode");
        shown.Child("contentnode/Label").Get<UILabel>()!.Text = reason;
        var (leave, other) = (shown.Child("Bottom/BtnOK"), shown.Child("Bottom/BtnCancel"));
        leave.Child("btnLb").Get<UILabel>()!.Text = GameLauncher.QuitButton;
        leave.LocalPosition = leave.LocalPosition with { X = 0 };
        other.Active = false;
        foreach (var button in (Node[])[leave, shown.Child("closeBtn")]) button.OnClick(App.Quit);
        alert.Child("MessageBox").LocalScale = new Vector3(Size, Size, 1);
        alert.Active = true;
    }
}
