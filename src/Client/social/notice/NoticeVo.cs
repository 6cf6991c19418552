using System.Text.Json.Nodes;

namespace Client;

public sealed class NoticeVo
{
    const string DateFormat = "yyyy-MM-dd";

    public int id;
    public string title = "";
    public string context = "";
    /// <summary>
    /// The date of the news, in the format of the player's language. If the service has sent an invalid date, this is the unchanged text from the
    /// service.
    /// </summary>
    public string showtime = "";
    public string bannerurl = "";
    /// <summary>The name of the scene that illustrates the news. Empty if the service has not sent one.</summary>
    public string picture = "";

    public bool GetHadBanner() => !string.IsNullOrEmpty(bannerurl);

    /// <summary>Reads a news item from the web service's response.</summary>
    /// <exception cref="FormatException">A field is missing or invalid.</exception>
    internal static NoticeVo Read(JsonNode? reply) => new()
    {
        id = int.TryParse(FieldOf(reply, "id"), CultureInfo.InvariantCulture, out var id) ? id : throw new FormatException("a news item has an invalid ID"),
        title = FieldOf(reply, "caption"), context = FieldOf(reply, "contents"), showtime = FormatDate(FieldOf(reply, "date")), bannerurl = WebUrlOrEmpty(FieldOf(reply, "banner")),
        picture = reply?["picture"]?.ToString() ?? "",
    };

    static string FormatDate(string date) =>
        DateTime.TryParseExact(date, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var day) ? Locale.Date(day, DateFormat) : date;

    static string FieldOf(JsonNode? reply, string name) => (reply as JsonObject)?[name]?.ToString() ?? throw new FormatException($"news without \"{name}\"");

    /// <summary>
    /// Returns the address if it begins with http or https. Otherwise, returns an empty text, since the address could point to a file on this device.
    /// </summary>
    static string WebUrlOrEmpty(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps) ? address : "";
}
