using System.Text.Json;

namespace Proto;

/// <summary>Converts JSON values that the standard library has parsed. The rules are the same as in <see cref="JsonValueHelper"/>.</summary>
public static class JsonFieldHelper
{
    public static int ToInt(JsonElement json) => JsonValueHelper.ToInt(Slice(json));
    public static float ToFloat(JsonElement json) => JsonValueHelper.ToFloat(Slice(json));
    public static string ToString(JsonElement json) => JsonValueHelper.ToString(Slice(json));
    public static List<int> ToIntList(JsonElement json) => JsonValueHelper.ToIntList(Slice(json));
    public static List<float> ToFloatList(JsonElement json) => JsonValueHelper.ToFloatList(Slice(json));
    public static List<string> ToStringList(JsonElement json) => JsonValueHelper.ToStringList(Slice(json));
    public static List<IntegerList> ToIntListList(JsonElement json) => JsonValueHelper.ToIntListList(Slice(json));
    public static List<StringList> ToStringListList(JsonElement json) => JsonValueHelper.ToStringListList(Slice(json));
    public static Vector2 ToVector2(JsonElement json) => JsonValueHelper.ToVector2(Slice(json));

    static JsonSlice Slice(JsonElement json) => JsonSlice.Parse(json.GetRawText());
}
