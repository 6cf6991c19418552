using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;

namespace StandIn;

/// <summary>Leads web requests to the batches of the game and to the pages of the features.</summary>
static class WebServer
{
    const string Commands = "/web_cmd";

    public static void Map(WebApplication web, GameServer server)
    {
        web.MapPost(Commands, context => AnswerBatch(context, server));
        // Clients that look for the quickest server read this.
        web.MapGet(Commands, context => context.Response.WriteAsync("request_get_method_not_open"));
        foreach (var (path, answer) in server.Routes.Pages)
            web.MapMethods(path, ["GET", "HEAD", "POST"], (RequestDelegate)(context => AnswerPage(context, server, answer)));
    }

    static async Task AnswerBatch(HttpContext context, GameServer server)
    {
        using var body = new MemoryStream();
        await context.Request.Body.CopyToAsync(body);
        if (await server.AnswerInTurn(body.ToArray()) is not { } answer)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
            return;
        }
        context.Response.ContentType = "application/octet-stream";
        context.Response.ContentLength = answer.Length;
        await context.Response.Body.WriteAsync(answer);
    }

    static async Task AnswerPage(HttpContext context, GameServer server, Func<WebRequest, object?> answer)
    {
        var request = await Read(context.Request);
        var result = server.Run(_ => answer(request)) switch
        {
            null => Results.NotFound(),
            string text => Results.Text(text),
            FileInfo file => Results.File(file.FullName, enableRangeProcessing: true),
            var value => Results.Json(value),
        };
        await result.ExecuteAsync(context);
    }

    static async Task<WebRequest> Read(HttpRequest request)
    {
        var values = request.Query.ToDictionary(each => each.Key, each => each.Value.ToString());
        foreach (var (name, value) in request.RouteValues) values[name] = $"{value}";
        var files = new Dictionary<string, byte[]>();
        if (request.HasFormContentType)
        {
            var form = await request.ReadFormAsync();
            foreach (var (name, value) in form) values[name] = value.ToString();
            foreach (var file in form.Files)
            {
                using var bytes = new MemoryStream();
                await file.CopyToAsync(bytes);
                files[file.Name] = bytes.ToArray();
            }
        }
        return new WebRequest(values, files);
    }
}
