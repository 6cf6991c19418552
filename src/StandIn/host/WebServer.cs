using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Http.Features;

namespace StandIn;

static class WebServer
{
    const string CommandsPath = "/web_cmd";

    /// <summary>Without a limit, other programs on this machine could fill the memory with huge requests.</summary>
    const int MaxBatchBytes = 1024 * 1024;

    public static void Map(WebApplication web, GameServer server)
    {
        web.Use((context, next) => IsFromBrowser(context.Request) ? Refuse(context.Response) : next(context));
        web.Use((context, next) => FullDisk.Tell(context, next, server.Folder));
        web.MapPost(CommandsPath, context => AnswerBatch(context, server));
        // Answers plain GET requests, with which clients find the fastest server.
        web.MapGet(CommandsPath, context => context.Response.WriteAsync("request_get_method_not_open"));
        foreach (var (path, page) in server.Routes.Pages)
            web.MapMethods(path, ["GET", "HEAD", "POST"], (RequestDelegate)(context => AnswerPage(context, server, page)));
    }

    /// <summary>
    /// Whether a request comes from a web page in the player's browser. Web pages can reach the ports of this machine, but must not use the servers.
    /// Their requests contain an origin or a host name, which the game never sends.
    /// </summary>
    static bool IsFromBrowser(HttpRequest request) =>
        request.Headers.ContainsKey("Origin") || request.Headers["Sec-Fetch-Site"] is [not ("none" or "same-origin")]
            || !(IPAddress.TryParse(request.Host.Host, out var address) ? IPAddress.IsLoopback(address) : request.Host.Host == "localhost");

    static Task Refuse(HttpResponse response)
    {
        response.StatusCode = StatusCodes.Status403Forbidden;
        return Task.CompletedTask;
    }

    static async Task AnswerBatch(HttpContext context, GameServer server)
    {
        context.Features.GetRequiredFeature<IHttpMaxRequestBodySizeFeature>().MaxRequestBodySize = MaxBatchBytes;
        using var body = new MemoryStream();
        await context.Request.Body.CopyToAsync(body);
        if (await server.AnswerInOrder(body.ToArray()) is not { } answer)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        context.Response.ContentType = "application/octet-stream";
        context.Response.ContentLength = answer.Length;
        await context.Response.Body.WriteAsync(answer);
    }

    static async Task AnswerPage(HttpContext context, GameServer server, Page page)
    {
        var request = await Read(context.Request, server.Secrets);
        if (page.Prepare is { } prepare && server.Run(_ => prepare(request)) is { } work) await work();
        var result = server.Run(_ => page.Answer(request)) switch
        {
            null => Results.NotFound(),
            string text => Results.Text(text),
            FileInfo file => Results.File(file.FullName, enableRangeProcessing: true),
            var value => Results.Json(value),
        };
        await result.ExecuteAsync(context);
    }

    static async Task<WebRequest> Read(HttpRequest request, Secrets secrets)
    {
        var values = request.Query.ToDictionary(each => each.Key, each => each.Value.ToString());
        foreach (var (name, value) in request.RouteValues) values[name] = $"{value}";
        IFormFileCollection? files = null;
        if (request.HasFormContentType)
        {
            var form = await request.ReadFormAsync();
            foreach (var (name, value) in form) values[name] = value.ToString();
            files = form.Files;
        }
        return new WebRequest(values, files, secrets);
    }
}
