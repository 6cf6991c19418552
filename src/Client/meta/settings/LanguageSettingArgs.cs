namespace Client;

/// <summary>The purpose for which a language is chosen.</summary>
public enum LanguageSettingType
{
    GameLanguage = 1,
    /// <summary>The list starts with an entry for all languages.</summary>
    LeagueSearchLanguage = 2,
    /// <summary>The list starts with entries for no limit and for all languages.</summary>
    NoLimitLanguage = 3,
}

/// <summary>The arguments of the language window.</summary>
/// <param name="chooseaction">Called with the choice, unless it is for the game's own language.</param>
/// <param name="currentlanguage">The language that is marked as chosen, unless it is for the game's own language.</param>
public sealed class LanguageSettingArgs(
    LanguageSettingType settingtype = LanguageSettingType.GameLanguage, Action<int>? chooseaction = null, int currentlanguage = LanguageSettingArgs.None)
{
    public const int None = -2;

    public LanguageSettingType p_settingtype = settingtype;
    public Action<int>? p_chooseLanguage = chooseaction;
    public int p_currentlanguage = currentlanguage;
}
