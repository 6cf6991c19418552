namespace Client;

/// <summary>What a language is chosen for.</summary>
public enum LanguageSettingType
{
    GameLanguage = 1,
    /// <summary>The list starts with all languages.</summary>
    LeagueSearchLanguage = 2,
    /// <summary>The list starts with no limit, then all languages.</summary>
    NoLimitLanguage = 3,
}

/// <summary>How the language window is opened.</summary>
/// <param name="chooseaction">Takes the choice, unless it is the game's own language.</param>
/// <param name="currentlanguage">The language that is shown as chosen, unless it is the game's own.</param>
public sealed class LanguageSettingArgs(
    LanguageSettingType settingtype = LanguageSettingType.GameLanguage, Action<int>? chooseaction = null, int currentlanguage = LanguageSettingArgs.None)
{
    public const int None = -2;

    public LanguageSettingType p_settingtype = settingtype;
    public Action<int>? p_chooseLanguage = chooseaction;
    public int p_currentlanguage = currentlanguage;
}
