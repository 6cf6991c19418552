namespace StandIn;

/// <summary>Translates what players write, as far as it is among the game's own texts. For the rest it has no words.</summary>
public sealed class Translation(Game game) : IFeature
{
    public void Register(Routes on) => on.Web("/translate/index", ask =>
        IsSigned(ask) && Translate(ask["source_message"].Trim(), ask["target_language"]) is { } content
            ? new { result = "ok", content }
            : new { result = "unknown" });

    bool IsSigned(WebRequest ask) =>
        Secrets.Fit(ask["sign"], Secrets.Digest($"{ask["account"]}@{ask["time"]}{game.Store.Get<Secrets>(Secrets.Name).WebSignSalt}"));

    string? Translate(string text, string target)
    {
        if (text.Length == 0 || !Enum.TryParse<ELanguage>(target, out var language) || !Enum.IsDefined(language)) return null;
        var rows = Enum.GetValues<ELanguage>().SelectMany(each => Texts(each)._table);
        return Texts(language).Find(rows.FirstOrDefault(row => row.word.Equals(text, StringComparison.OrdinalIgnoreCase))?.id)?.word;
    }

    localization Texts(ELanguage language) => game.Table<localization>(GameLanguageManager.Instance.getLanShort(language, isData: true));
}
