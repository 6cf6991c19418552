using Microsoft.AspNetCore.Http;

namespace StandIn;

/// <summary>
/// Tells the client that the servers cannot write to their folder, and which folder it is, so that the player can do something about it.
/// </summary>
static class FullDisk
{
    /// <param name="folder">The folder that the servers write to.</param>
    public static async Task Tell(HttpContext context, RequestDelegate next, string folder)
    {
        try
        {
            await next(context);
        }
        catch (Exception e) when ((Engine.SafeFile.IsFull(e) || Engine.SafeFile.IsAccessDenied(e)) && !context.Response.HasStarted)
        {
            context.Response.StatusCode = Engine.SafeFile.IsFull(e) ? StatusCodes.Status507InsufficientStorage : StatusCodes.Status423Locked;
            await context.Response.WriteAsync(folder);
        }
    }
}
