namespace Client;

/// <summary>The languages of the game. Saved settings and tables contain the numbers.</summary>
public enum ELanguage
{
    EN = 1, AR, KO, JA, FR, RU, DE, TR, ES, PT, ZH_CN, ZH_TW, INA, VN, TH, IT, DU, PO, MA,
}
