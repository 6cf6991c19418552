using Microsoft.AspNetCore.Http;

namespace StandIn;

/// <summary>If the servers cannot write to their folder, sends the folder's path to the client, so that the player can free some space.</summary>
static class FullDisk
{
    /// <summary>Whether an error means that the disk is full or access to the folder is denied.</summary>
    public static bool IsCauseOf(Exception e) => Engine.SafeFile.IsDiskFull(e) || Engine.SafeFile.IsAccessDenied(e);

    /// <summary>Processes a web request. Responds with the folder's path if the disk is full or access to the folder is denied.</summary>
    /// <param name="folder">The folder that the servers write to.</param>
    public static async Task Tell(HttpContext context, RequestDelegate next, string folder)
    {
        try
        {
            await next(context);
        }
        catch (Exception e) when (IsCauseOf(e) && !context.Response.HasStarted)
        {
            context.Response.StatusCode = Engine.SafeFile.IsDiskFull(e) ? StatusCodes.Status507InsufficientStorage : StatusCodes.Status423Locked;
            await context.Response.WriteAsync(folder);
        }
    }
}
