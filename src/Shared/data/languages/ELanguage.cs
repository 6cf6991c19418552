namespace Shared;

/// <summary>The languages of the game. Their numbers must not change, since saved settings and tables contain them.</summary>
public enum ELanguage
{
    EN = 1, AR, KO, JA, FR, RU, DE, TR, ES, PT, ZH_CN, ZH_TW, INA, VN, TH, IT, DU, PO, MA,
}
