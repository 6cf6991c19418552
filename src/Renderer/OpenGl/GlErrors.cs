using System.Text;
using SDL;
using static Renderer.GlFunctions;

namespace Renderer;

/// <summary>Logs the errors of the graphics driver, each one once. The context must be current.</summary>
sealed unsafe class GlErrors
{
    const int DebugOutput = 0x92E0, HighSeverity = 0x9146, ShaderCompiler = 0x8248, Any = 0x1100;
    const int MaxMessageLength = 0x9143;

    /// <summary>glGetDebugMessageLog. Null if the driver has no descriptions of errors, as on macOS.</summary>
    readonly delegate* unmanaged<uint, int, int*, int*, uint*, int*, int*, byte*, uint> getMessages;
    readonly byte[] buffer = [];

    public GlErrors()
    {
        if (!SDL3.SDL_GL_ExtensionSupported("GL_KHR_debug")) return;
        getMessages = (delegate* unmanaged<uint, int, int*, int*, uint*, int*, int*, byte*, uint>)SDL3.SDL_GL_GetProcAddress("glGetDebugMessageLog");
        var select = (delegate* unmanaged<int, int, int, int, uint*, byte, void>)SDL3.SDL_GL_GetProcAddress("glDebugMessageControl");
        int length;
        getIntegerv(MaxMessageLength, &length);
        buffer = new byte[length];
        enable(DebugOutput);
        // Leaves out hints about speed and memory, and the errors of shaders, which GlProgram reports.
        select(Any, Any, Any, 0, null, 0);
        select(Any, Any, HighSeverity, 0, null, 1);
        select(ShaderCompiler, Any, Any, 0, null, 0);
    }

    /// <summary>Logs the errors since the last call.</summary>
    public void Report()
    {
        var error = getError();
        var isDescribed = false;
        int length;
        fixed (byte* text = buffer)
        {
            while (getMessages is not null && getMessages(1, buffer.Length, null, null, null, null, &length, text) != 0)
            {
                isDescribed = true;
                Log.ErrorOnce("OpenGL: " + Encoding.UTF8.GetString(buffer, 0, length).Trim('\0', '\n'));
            }
        }
        // Drivers may only describe errors to programs that are being debugged.
        if (error != 0 && !isDescribed) Log.ErrorOnce($"OpenGL: error 0x{error:X4}");
    }
}
