namespace Renderer.Tests;

public class SoftwareDriverTests
{
    [Theory]
    [InlineData("llvmpipe (LLVM 19.1.7, 256 bits)", true)]
    [InlineData("Apple Software Renderer", true)]
    [InlineData("D3D12 (Microsoft Basic Render Driver)", true)]
    [InlineData("Apple M2", false)]
    [InlineData("D3D12 (Intel(R) UHD Graphics 620)", false)]
    public void Software_drivers_are_known_by_name(string name, bool isSoftware) => Assert.Equal(isSoftware, Gl.IsSoftwareDriver(name));
}
