using System.Text.Json.Nodes;

namespace Client;

/// <summary>A news item, as sent by the web service.</summary>
public sealed class NoticeVo
{
    const string DateFormat = "yyyy-MM-dd";

    public int id;
    public string title = "";
    public string context = "";
    /// <summary>The date in the format of the player's language. If the received text is not a date, this is that text.</summary>
    public string showtime = "";
    /// <summary>Empty if there is no banner.</summary>
    public string bannerurl = "";

    public bool GetHadBanner() => !string.IsNullOrEmpty(bannerurl);

    /// <exception cref="FormatException">A field is missing or invalid.</exception>
    internal static NoticeVo Read(JsonNode? reply) => new()
    {
        id = int.TryParse(Part(reply, "id"), CultureInfo.InvariantCulture, out var id) ? id : throw new FormatException("news with an invalid ID"),
        title = Part(reply, "caption"), context = Part(reply, "contents"), showtime = Shown(Part(reply, "date")), bannerurl = WebPicture(Part(reply, "banner")),
    };

    static string Shown(string date) =>
        DateTime.TryParseExact(date, DateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var day) ? Locale.Date(day, DateFormat) : date;

    static string Part(JsonNode? reply, string name) => (reply as JsonObject)?[name]?.ToString() ?? throw new FormatException($"news without \"{name}\"");

    /// <summary>Returns an image's address only if it is on the web, since others could point to files on this device.</summary>
    static string WebPicture(string address) => Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps) ? address : "";
}
