using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

[JsonSourceGenerationOptions(
    PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase,
    UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
    Converters = [typeof(Vector2Json), typeof(Vector3Json), typeof(ColorJson), typeof(FollowJson), typeof(OutlineJson), typeof(ContactJson), typeof(SkyBandJson)])]
[JsonSerializable(typeof(Part))]
[JsonSerializable(typeof(PlacedKit))]
[JsonSerializable(typeof(KitPoint))]
[JsonSerializable(typeof(RigRecipe))]
[JsonSerializable(typeof(FigureRecipe))]
[JsonSerializable(typeof(KinRecipe))]
[JsonSerializable(typeof(Dictionary<string, Vector3>))]
[JsonSerializable(typeof(SceneRecipe))]
[JsonSerializable(typeof(ArtColors))]
[JsonSerializable(typeof(ArtSeeds))]
[JsonSerializable(typeof(Dictionary<string, Atmosphere>))]
// Properties with a default value need a normal setter. With an "init" setter, the generated readers would overwrite the default value if the JSON
// does not contain the property.
sealed partial class ArtJson : JsonSerializerContext;

/// <summary>
/// Reads a list of numbers with a fixed length. If the file contains a single number instead of a list, every element gets this number.
/// </summary>
abstract class NumbersJson<T>(int count) : JsonConverter<T>
{
    public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        Span<float> numbers = stackalloc float[count];
        if (reader.TokenType == JsonTokenType.Number)
        {
            numbers.Fill(reader.GetSingle());
            return Make(numbers);
        }
        if (reader.TokenType != JsonTokenType.StartArray) throw Wrong();
        for (var i = 0; i < count; i++)
        {
            if (!reader.Read() || reader.TokenType != JsonTokenType.Number) throw Wrong();
            numbers[i] = reader.GetSingle();
        }
        if (!reader.Read() || reader.TokenType != JsonTokenType.EndArray) throw Wrong();
        return Make(numbers);
    }

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();

    protected abstract T Make(ReadOnlySpan<float> numbers);

    JsonException Wrong() => new($"{count} numbers are needed here");
}

sealed class Vector2Json() : NumbersJson<Vector2>(2)
{
    protected override Vector2 Make(ReadOnlySpan<float> numbers) => new(numbers);
}

sealed class Vector3Json() : NumbersJson<Vector3>(3)
{
    protected override Vector3 Make(ReadOnlySpan<float> numbers) => new(numbers);
}

/// <summary>
/// The base class for values that are not written as JSON objects, such as colours and lists of mixed types. Errors contain a hint about the correct
/// form.
/// </summary>
abstract class MixedJson<T> : JsonConverter<T>
{
    public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        var element = JsonElement.ParseValue(ref reader);
        try
        {
            return Make(element);
        }
        catch (Exception e) when (e is InvalidOperationException or FormatException or IndexOutOfRangeException)
        {
            throw new JsonException($"{element.GetRawText()} is wrong here: {Hint}", e);
        }
    }

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => throw new NotSupportedException();

    protected abstract string Hint { get; }
    protected abstract T Make(JsonElement element);

    protected static Vector3 ReadVector(JsonElement e) => new(e[0].GetSingle(), e[1].GetSingle(), e[2].GetSingle());
}

sealed class ColorJson : MixedJson<Color>
{
    protected override string Hint => "a colour such as \"#d9473f\" is needed";
    protected override Color Make(JsonElement element) => Color.Parse(element.GetString() ?? "");
}

sealed class FollowJson : MixedJson<Follow>
{
    protected override string Hint => "[bone or two bones, y0, y1, most] is needed";

    protected override Follow Make(JsonElement e)
    {
        string[] bones = e[0].ValueKind == JsonValueKind.String ? [e[0].GetString()!] : [e[0][0].GetString()!, e[0][1].GetString()!];
        return new Follow(bones, e[1].GetSingle(), e[2].GetSingle(), e[3].GetSingle());
    }
}

sealed class OutlineJson : MixedJson<Outline>
{
    protected override string Hint => "the name of a shape or a list of points is needed";

    protected override Outline Make(JsonElement e) => e.ValueKind == JsonValueKind.String
        ? new Outline(e.GetString(), null)
        : new Outline(null, [.. e.EnumerateArray().Select(p => new Vector2(p[0].GetSingle(), p[1].GetSingle()))]);
}

sealed class ContactJson : MixedJson<Contact>
{
    protected override string Hint => "[bone, [x, y, z], radius] is needed";
    protected override Contact Make(JsonElement e) => new(e[0].GetString()!, ReadVector(e[1]), e[2].GetSingle());
}

sealed class SkyBandJson : MixedJson<SkyBand>
{
    protected override string Hint => "[bottom, middle and top colour, height of the middle one] is needed";
    protected override SkyBand Make(JsonElement e) =>
        new(Color.Parse(e[0].GetString()!), Color.Parse(e[1].GetString()!), Color.Parse(e[2].GetString()!), e[3].GetSingle());
}
