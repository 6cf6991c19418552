using Microsoft.AspNetCore.Http;

namespace StandIn;

/// <summary>Tells a client that nothing can be stored, and where, so that the player knows what to do.</summary>
static class FullDisk
{
    /// <param name="folder">What lies on the disk.</param>
    public static async Task Tell(HttpContext context, RequestDelegate next, string folder)
    {
        try
        {
            await next(context);
        }
        catch (IOException e) when (Engine.Disk.IsFull(e) && !context.Response.HasStarted)
        {
            context.Response.StatusCode = StatusCodes.Status507InsufficientStorage;
            await context.Response.WriteAsync(folder);
        }
    }
}
