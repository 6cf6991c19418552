using Pictures;

namespace Renderer.Tests;

public class GlErrorTests
{
    const string Vertex = "#version 330\nout vec4 tint; void main() { gl_Position = tint = vec4(0); }\n";

    [Theory]
    [InlineData("#version 330\nvoid main() { missing = 1; }\n", "missing")]
    [InlineData("#version 330\nin vec2 tint; out vec4 colour; void main() { colour = tint.xyxy; }\n", "tint")]
    public void Exception_for_a_rejected_shader_contains_the_reason(string fragment, string reason) => Stage.Run(_ =>
    {
        var error = Assert.Throws<WindowException>(() => GlProgram.Load("test", Vertex, fragment));
        Assert.Matches($"(?s)shader program test: .*{reason}", error.Message);
    });

    [Fact]
    public void Error_in_every_frame_is_logged_once() => PictureTest.Run(() =>
    {
        using var window = new NativeWindow("pictures", 100, 100);
        for (var frame = 0; frame < 3; frame++)
        {
            Gl.BindFramebuffer(12345);
            window.Show();
        }
    }, expectedError: "OpenGL: ");
}
