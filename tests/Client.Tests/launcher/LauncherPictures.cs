using Engine;
using Pictures;

namespace Client.Tests.Launcher;

public class LauncherPictures : LauncherFixture
{
    [Theory]
    [InlineData(ELanguage.EN)]
    [InlineData(ELanguage.AR)]
    [InlineData(ELanguage.ZH_CN)]
    public void Screenshot_of_the_loading_screen(ELanguage language) => PictureTest.Run(() =>
    {
        Preferences.SetInt(GameLanguageInternal.LanguageSettingKey, (int)language);
        World.Enter();
        using var window = PictureTest.Open(World);
        SceneFiles.Open(SceneFiles.Login);
        Configure("NEED_UPDATE=1;");
        World.Run(40);
        Launcher.setLoadPercent(0.62f);
        Launcher.setLoadText(string.Format(Text(AppConfig.VERSION_MSG_VERSION_LOADING), "12.40", "19.85"));
        Launcher.setVersion("1.0.0");
        Screen.Child("Alert").Active = false;
        window.Run(2, PictureTest.FileOf($"loading-{language}"));
        Launcher.showAlert(Text(AppConfig.VERSION_MSG_VERSION_LOADING_RETRY), Text(AppConfig.VERSION_MSG_OK_BUTTON), Text(AppConfig.VERSION_MSG_QUIT_BUTTON), null, null);
        window.Run(2, PictureTest.FileOf($"loading-{language}-alert"));
    }, expectedError: "files.json");

    static string Text(string key) => ConfigFileParser.Instance.getValue(AppConfig.CONFIG_OF_SECTION_MESSAGE, key);
}
