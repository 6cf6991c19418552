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
        catch (Exception e) when ((Engine.Disk.IsFull(e) || Engine.Disk.IsAccessDenied(e)) && !context.Response.HasStarted)
        {
            context.Response.StatusCode = Engine.Disk.IsFull(e) ? StatusCodes.Status507InsufficientStorage : StatusCodes.Status423Locked;
            await context.Response.WriteAsync(folder);
        }
    }
}
