namespace Engine.Tests;

public class RecipeErrorTests
{
    [Theory]
    [InlineData("""{"p": "ball", "size": [1, 1]}""", "kits/test.json: thing, part 1", "3 numbers")]
    [InlineData("""{"p": "ball"}""", "kits/test.json: thing, part 1", "size")]
    [InlineData("""{"p": "ball", "size": 1, "colour": "main"}""", "kits/test.json: thing, part 1", "colour")]
    [InlineData("""{"p": "cone", "size": 1}""", "kits/test.json: thing, part 1", "cone")]
    [InlineData("""{"size": 1}""", "kits/test.json: thing, part 1", "primitive")]
    [InlineData("""{"p": "ball", "size": 1, "slot": "nosuch"}""", "kits/test.json: thing, part 1", "nosuch")]
    [InlineData("""{"p": "ball", "size": 1, "bone": "Tail9"}""", "kits/test.json: thing, part 1", "Tail9")]
    [InlineData("""{"p": "ball", "size": 1, "scale": [1, 0, 1]}""", "kits/test.json: thing, part 1", "scale")]
    [InlineData("""{"p": "decal", "size": [1, 1]}""", "kits/test.json: thing, part 1", "skull")]
    [InlineData("""{"p": "lock", "path": [[0, 0, 0]]}""", "kits/test.json: thing, part 1", "4 or 5")]
    [InlineData("""{"p": "mesh", "v": [[0, 0, 0]], "f": [[0, 1, 2]]}""", "kits/test.json: thing, part 1", "missing")]
    [InlineData("\"nosuch\"", "kits/test.json: thing, part 1", "nosuch")]
    [InlineData("\"thing\"", "kits/test.json: thing, part 1", "itself")]
    public void Recipe_errors_name_the_file_and_the_part(string part, string location, string reason)
    {
        var error = Assert.Throws<ArtException>(() =>
        {
            var book = BookWith($$"""{"thing": [{{part}}]}""");
            FigureModel.Make("test", new FigureRecipe { Kits = ["thing"] }, book);
        });
        Assert.Contains(location, error.Message);
        Assert.Contains(reason, error.Message);
    }

    [Fact]
    public void Broken_json_names_the_line()
    {
        var error = Assert.Throws<ArtException>(() => BookWith("{\n\"thing\": [\n}"));
        Assert.StartsWith("content/art/kits/test.json(3): ", error.Message);
    }

    [Fact]
    public void Duplicate_recipe_name_is_an_error()
    {
        var error = Assert.Throws<ArtException>(() => BookWith("""{"thing": [], "thing": []}"""));
        Assert.Contains("thing", error.Message);
    }

    static ArtBook BookWith(string kits) =>
        new(file => file == "kits/test.json" ? ArtRecipes.Parse("content/art/" + file, kits) : ArtRecipes.Read(file), ["kits/test.json"]);
}
