using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Client;

/// <summary>
/// Simulates the publishers' SDKs, which only exist on phones. The .kit files next to the editions define the answer to each call by class and
/// method. docs/editions.md explains them.
/// </summary>
[NotForScripts]
public static partial class KitAnswers
{
    const string FileExtension = ".kit";

    static readonly JsonSerializerOptions jsonOptions = new() { ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    public static void Install()
    {
        var assembly = typeof(KitAnswers).Assembly;
        foreach (var name in assembly.GetManifestResourceNames().Where(name => name.EndsWith(FileExtension, StringComparison.Ordinal)))
        {
            using var file = assembly.GetManifestResourceStream(name)!;
            foreach (var (javaClass, methods) in JsonSerializer.Deserialize<Dictionary<string, Dictionary<string, JsonObject[]>>>(file, jsonOptions)!) Install(new Kit(javaClass), methods);
        }
    }

    static void Install(Kit kit, Dictionary<string, JsonObject[]> methods)
    {
        foreach (var group in methods.GroupBy(each => each.Key.Split('(')[0]))
        {
            var (method, all) = (group.Key, group.ToDictionary());
            JavaBridge.SetHandler($"{kit.Name}.{method}", arguments =>
                kit.Answer(all.GetValueOrDefault($"{method}({arguments.FirstOrDefault()})") ?? all.GetValueOrDefault(method) ?? [], arguments));
        }
    }

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex PlaceholderPattern();

    /// <summary>A simulated SDK. Its stored values are kept when the program is closed.</summary>
    sealed class Kit(string name)
    {
        const string PaidReceiptsKey = "paid", ReceiptPrefix = "receipt";

        const float ReportRetryDelay = 5;

        JavaListener? listener;
        int failures;

        public string Name => name;

        /// <summary>
        /// Answers a call to the simulated SDK. Uses the first of the given answers whose placeholders can all be filled in. Carries out this
        /// answer's actions and returns its result.
        /// </summary>
        public object? Answer(JsonObject[] answers, object?[] arguments)
        {
            Report();
            foreach (var answer in answers)
            {
                var words = new Dictionary<string, string>();
                for (var i = 0; i < arguments.Length; i++) words[$"{i}"] = $"{arguments[i]}";
                if (!TryAddKeptWords(answer, words) || FillPlaceholders(answer.ToJsonString(), words) is not { } text) continue;
                foreach (var (word, _) in answer["keeps"] as JsonObject ?? []) Preferences.SetString(Key(word), words[word]);
                return Execute(JsonNode.Parse(text)!.AsObject(), arguments);
            }
            return null;
        }

        /// <summary>
        /// Adds the placeholder values that the answer defines in "keeps" to <c>words</c>. Returns false if one of these values itself contains a
        /// placeholder that has no value.
        /// </summary>
        bool TryAddKeptWords(JsonObject answer, Dictionary<string, string> words)
        {
            foreach (var (word, value) in answer["keeps"] as JsonObject ?? [])
            {
                if (FillPlaceholders($"{value}", words) is not { } known) return false;
                words[word] = known;
            }
            return true;
        }

        object? Execute(JsonObject answer, object?[] arguments)
        {
            var given = arguments.OfType<JavaListener>().LastOrDefault();
            foreach (var word in answer["forgets"] as JsonArray ?? []) Preferences.Delete(Key($"{word}"));
            Preferences.Save();
            if (answer["reports"] is { } receipt) Report($"{receipt}");
            if (answer["shows"] is { } shown) GameInterface.tell?.Invoke(Text($"{shown}", arguments));
            if (answer["says"] is { } message) JavaBridge.SendMessage(AndroidBridge.NodeName, "BrigeDelegate", message.ToJsonString());
            if (answer["calls"] is { } called) (given ?? listener)?.Call($"{called}", [.. (answer["with"] as JsonArray ?? []).Select(Value)]);
            // Stores a listener that was not called immediately, so that a later answer can call it.
            else listener = given ?? listener;
            return Value(answer["gives"]);
        }

        /// <summary>
        /// Simulates a publisher's servers: reports paid purchases to the game's servers until the game's servers confirm the purchases.
        /// </summary>
        void Report(string? receipt = null)
        {
            string[] paid = [.. StringUtils.GetStringArray(Key(PaidReceiptsKey)), .. receipt is null ? [] : new[] { receipt }];
            if (paid.Length == 0) return;
            SaveReceipts(paid);
            foreach (var each in paid)
                PurchaseSign.Verify(each, "desktop", $"{TimeUtils.GetTime()}", reply => RemoveReceipt(each, isHeard: reply is not null), ReportLater);
        }

        /// <summary>
        /// Reports the purchases again after a pause, because no server has responded. Without this, the player would not get the goods until the
        /// game calls the SDK the next time.
        /// </summary>
        void ReportLater()
        {
            var mine = ++failures;
            GameStart.Instance.DelayCall(ReportRetryDelay, () =>
            {
                if (mine == failures) Report();
            });
        }

        /// <summary>
        /// Removes a receipt once the server has accepted it. Until then, the goods have not been delivered, so the purchase must be reported again.
        /// </summary>
        void RemoveReceipt(string receipt, bool isHeard)
        {
            if (isHeard) SaveReceipts([.. StringUtils.GetStringArray(Key(PaidReceiptsKey)).Where(other => other != receipt)]);
        }

        void SaveReceipts(string[] paid)
        {
            StringUtils.SetStringArray(Key(PaidReceiptsKey), paid);
            Preferences.Save();
        }

        /// <summary>Returns a receipt with the product, a unique number, the recipient and the store's signature.</summary>
        static string MakeReceipt(string product, string info)
        {
            string[] receipt = [product, Guid.NewGuid().ToString("N"), info];
            return $"{string.Join('/', receipt)}/{PurchaseSign.Make(receipt)}";
        }

        string? FillPlaceholders(string text, Dictionary<string, string> words)
        {
            var isKnown = true;
            var filled = PlaceholderPattern().Replace(text, match =>
            {
                var value = words.GetValueOrDefault(match.Groups[1].Value) ?? PlaceholderValue(match.Groups[1].Value, words);
                isKnown &= value is not null;
                return JsonEncodedText.Encode(value ?? "").ToString();
            });
            return isKnown ? filled : null;
        }

        string? PlaceholderValue(string word, Dictionary<string, string> words) => word switch
        {
            "device" => SystemInfo.DeviceId,
            "new" => Guid.NewGuid().ToString("N"),
            // Creates a signature that the local servers accept in place of the publisher's.
            "token" => UtilsGame.MD5Encrypt((words.GetValueOrDefault("account") ?? PlaceholderValue("account", words)) + Setting("LOGIN_PASSWORD")),
            _ when word.StartsWith(ReceiptPrefix, StringComparison.Ordinal) => MakeReceipt(words["0"], words[word[ReceiptPrefix.Length..]]),
            _ => Preferences.Has(Key(word)) ? Preferences.GetString(Key(word)) : null,
        };

        string Key(string word) => $"{name}.{word}";

        static object? Value(JsonNode? node) => node switch
        {
            null => null,
            JsonObject fields => fields.ToDictionary(field => field.Key, field => Value(field.Value)),
            _ => node.GetValueKind() switch
            {
                JsonValueKind.True => true,
                JsonValueKind.False => false,
                JsonValueKind.Number => node.GetValue<int>(),
                _ => node.ToString(),
            },
        };
    }
}
