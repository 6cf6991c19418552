using Microsoft.AspNetCore.Http;

namespace StandIn;

/// <summary>Tells the client which folder the servers cannot write to, so that the player can free some space.</summary>
static class FullDisk
{
    /// <summary>Processes a web request, and sends the message if writing fails.</summary>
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
