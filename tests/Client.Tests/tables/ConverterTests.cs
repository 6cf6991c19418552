/*
 * Checks that table values are converted by the same rules whichever JSON reader supplies them.
 * The rows in Values run through two theories, one parsing with JsonSlice and one with
 * JsonDocument, and two Convert overloads choose the converter by the type's name. Result turns
 * the converted value, or a FormatException, into text that is compared with the expected one. A
 * last test covers lists kept as plain text in a field.
 */
using System.Text.Json;

namespace Client.Tests.Tables;

public class ConverterTests
{
    /// <summary>
    /// Stands in the expected column for a value that must be refused with a FormatException.
    /// </summary>
    const string Error = "fails";

    /// <summary>The type of the converter, the JSON value and the expected result.</summary>
    public static TheoryData<string, string, string> Values => new()
    {
        { "int", "3", "3" }, { "int", "-2147483648", "-2147483648" }, { "int", "3.0", "3" }, { "int", "1e3", "1000" }, { "int", "\" 7 \"", "7" },
        { "int", "2147483648", Error }, { "int", "2.5", Error }, { "int", "\"2.0\"", Error }, { "int", "\"x\"", Error }, { "int", "null", Error }, { "int", "true", Error }, { "int", "[1]", Error },
        { "int64", "9223372036854775807", "9223372036854775807" }, { "int64", "9223372036854775808", Error },
        { "float", "1", "1" }, { "float", "-0.25", "-0.25" }, { "float", "\"1.5\"", "1.5" }, { "float", "0.1234567890123456789", "0.12345679" }, { "float", "1.5e-3", "0.0015" },
        { "float", "1e99", Error }, { "float", "\"NaN\"", Error }, { "float", "\"1,5\"", Error }, { "float", "null", Error },
        { "string", "\"a\\u0041\\n\"", "\"aA\\n\"" }, { "string", "12", "\"12\"" }, { "string", "1.50", "\"1.5\"" }, { "string", "true", "\"True\"" }, { "string", "null", Error },
        { "int[]", "[1, \"2\", 3.0]", "[1,2,3]" }, { "int[]", "5", "[5]" }, { "int[]", "null", "[]" }, { "int[]", "[1, null]", Error }, { "int[]", "\"5\"", Error }, { "int[]", "5.0", Error },
        { "float[]", "[1, \"2.5\"]", "[1,2.5]" }, { "float[]", "5.5", "[5.5]" }, { "float[]", "null", "[]" }, { "float[]", "5", Error }, { "float[]", "\"5\"", Error },
        { "string[]", "[\"a\", 1, false]", "[\"a\",\"1\",\"False\"]" }, { "string[]", "\"a\"", "[\"a\"]" }, { "string[]", "null", "[]" }, { "string[]", "[null]", Error }, { "string[]", "1", Error },
        { "int[][]", "[[1, 2], 5, [], null]", "[{\"list\":[1,2]},null,{\"list\":[]},null]" }, { "int[][]", "5", "[]" }, { "int[][]", "null", "[]" }, { "int[][]", "[[\"x\"]]", Error },
        { "string[][]", "[\"a\", [\"b\", \"c\"], null]", "[{\"list\":[\"a\"]},{\"list\":[\"b\",\"c\"]},null]" }, { "string[][]", "{}", "[]" }, { "string[][]", "[1]", Error },
        { "point", "{\"x\": 1, \"y\": \"2.5\"}", "<1, 2.5>" }, { "point", "{\"y\": []}", "<0, 0>" }, { "point", "null", "<0, 0>" },
    };

    /// <summary>
    /// Single values and null depend on the type. For "int[]", 5 becomes [5] and null becomes an
    /// empty list, but 5.0, "5" and a null inside the list fail. In "int[][]", an element that is
    /// not a list becomes null instead, so [[1, 2], 5, [], null] keeps its four places.
    /// </summary>
    [Theory]
    [MemberData(nameof(Values))]
    public void Converter_accepts_the_values_of_its_type(string type, string json, string expected) =>
        Assert.Equal(expected, Result(() => Convert(type, JsonSlice.Parse(json))));

    [Theory]
    [MemberData(nameof(Values))]
    public void Both_JSON_readers_give_the_same_result(string type, string json, string expected)
    {
        // The document must stay open until the conversion has run, because its elements read from
        // the document's memory.
        using var document = JsonDocument.Parse(json);
        Assert.Equal(expected, Result(() => Convert(type, document.RootElement)));
    }

    static object Convert(string type, JsonSlice value) => type switch
    {
        "int" => JsonValueHelper.ToInt(value),
        "int64" => JsonValueHelper.ToInt64(value),
        "float" => JsonValueHelper.ToFloat(value),
        "string" => JsonValueHelper.ToString(value),
        "int[]" => JsonValueHelper.ToIntList(value),
        "float[]" => JsonValueHelper.ToFloatList(value),
        "string[]" => JsonValueHelper.ToStringList(value),
        "int[][]" => JsonValueHelper.ToIntListList(value),
        "string[][]" => JsonValueHelper.ToStringListList(value),
        _ => JsonValueHelper.ToVector2(value).ToString(),
    };

    static object Convert(string type, JsonElement value) => type switch
    {
        "int" => JsonFieldHelper.ToInt(value),
        "int64" => JsonValueHelper.ToInt64(JsonSlice.Parse(value.GetRawText())),
        "float" => JsonFieldHelper.ToFloat(value),
        "string" => JsonFieldHelper.ToString(value),
        "int[]" => JsonFieldHelper.ToIntList(value),
        "float[]" => JsonFieldHelper.ToFloatList(value),
        "string[]" => JsonFieldHelper.ToStringList(value),
        "int[][]" => JsonFieldHelper.ToIntListList(value),
        "string[][]" => JsonFieldHelper.ToStringListList(value),
        _ => JsonFieldHelper.ToVector2(value).ToString(),
    };

    static string Result(Func<object> convert)
    {
        try
        {
            var value = convert();
            // The text of a point is compared as it stands. Other values, strings included, go
            // through Samples.Show, which is why expected strings have quotes. Only a
            // FormatException counts as a refusal; another exception fails the test.
            return value is string text && text.StartsWith('<') ? text : Samples.Show(value);
        }
        catch (FormatException)
        {
            return Error;
        }
    }

    [Fact]
    public void Lists_are_written_as_plain_text()
    {
        var inner = new[] { IntegerList.WrapIntegerList([1, 2]), IntegerList.WrapIntegerList([3]) }.ToList();
        Assert.Equal("[[1,2],[3]]", ListFieldHelper.FromIntListList(inner));
        Assert.Equal("[]", ListFieldHelper.FromIntList(null));
        Assert.Equal("[0.5,2]", ListFieldHelper.FromFloatList([0.5f, 2]));
        // Empty places between commas are skipped in a list of numbers, while a list of strings
        // keeps the spaces around its values.
        Assert.Equal([1, 2], ListFieldHelper.ToIntList("[1,,2]"));
        Assert.Equal([" a", "b "], ListFieldHelper.ToStringList("[ a,b ]"));
        Assert.Equal([[1, 2], [3]], ListFieldHelper.ToIntListList("[[1,2],[3]]").Select(item => item.list));
        Assert.Empty(ListFieldHelper.ToIntListList("[]"));
        // Empty text is not the same as "[]": it gives one entry with an empty list, where "[]"
        // gives no entry at all.
        Assert.Empty(Assert.Single(ListFieldHelper.ToIntListList("")).list);
        // Separators at the ends produce empty strings, so the parts keep their positions.
        Assert.Equal(["", "b", ""], ListFieldHelper.SplitStringList("--b--", "--"));
    }
}
