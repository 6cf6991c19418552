namespace StandIn;

/// <summary>Translates messages that match one of the game's own texts. Others stay untranslated.</summary>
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
        var (all, code) = (GameData.Languages, LanguageCodes.InData(language));
        var known = all.SelectMany(each => game.Table<localization>(each)._table).FirstOrDefault(row => IsSame(row.word))?.id;
        if (known is not null) return game.Table<localization>(code).Find(known)?.word;
        var id = all.SelectMany(each => game.Table<broadcast_proto>(each)._table).FirstOrDefault(row => IsSame(row.message))?.id;
        return game.Table<broadcast_proto>(code).Find(id)?.message;

        bool IsSame(string other) => other.Equals(text, StringComparison.OrdinalIgnoreCase);
    }
}
