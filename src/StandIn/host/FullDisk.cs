using Microsoft.AspNetCore.Http;

namespace StandIn;

/// <summary>Tells a client that nothing can be stored, so that the player knows what to do.</summary>
static class FullDisk
{
    /// <summary>How systems call it: Linux and macOS, the quota of a user on Linux, and Windows in two ways.</summary>
    static readonly int[] signs = [28, 122, unchecked((int)0x80070070), unchecked((int)0x80070027)];

    public static async Task Tell(HttpContext context, RequestDelegate next)
    {
        try
        {
            await next(context);
        }
        catch (IOException e) when (signs.Contains(e.HResult) && !context.Response.HasStarted)
        {
            context.Response.StatusCode = StatusCodes.Status507InsufficientStorage;
        }
    }
}
