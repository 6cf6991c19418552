namespace Renderer.Tests;

public sealed class MachSymbolsTests
{
    /// <summary>Functions of this library begin by keeping the frame of their caller.</summary>
    const byte PushFrame = 0x55;

    static readonly byte[] library = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "runtimes", "osx-x64", "native", "libraylib.dylib"));

    [Fact]
    public void Functions_are_found_that_the_library_does_not_offer()
    {
        var places = MachSymbols.Places(library, ["InitWindow", "glfwSetMouseButtonCallback", "glfwSetKeyCallback", "glfwSetKey"]);
        Assert.Equal([PushFrame, PushFrame, PushFrame], places[..3].Select(place => library[place]));
        Assert.Equal((3, 0), (places[..3].Distinct().Count(), places[3]));
    }

    [Fact]
    public void Another_file_has_none() => Assert.Equal([0], MachSymbols.Places(new byte[64], ["InitWindow"]));
}
