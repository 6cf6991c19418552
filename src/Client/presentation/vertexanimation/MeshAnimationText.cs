using System.Text;

namespace Client;

/// <summary>
/// Reads and writes mesh animations as text for templates. An example is "wave 1.5 | 0 0,0,0 1,0,0 | 0.5 0,2,0 1,2,0". It contains the name, the
/// length in seconds, and two key frames. Each key frame has its time and the positions of all vertices.
/// </summary>
static class MeshAnimationText
{
    const char KeyFrameSeparator = '|';

    public static MeshAnimationAsset Read(string text)
    {
        var parts = text.Split(KeyFrameSeparator, StringSplitOptions.TrimEntries);
        if (SplitWords(parts[0]) is not [var name, var length]) throw new FormatException("an animation starts with its name and its length in seconds");
        var moments = parts.Skip(1).Select(ReadKeyFrame).ToArray();
        if (moments.Length == 0) throw new FormatException($"{name} has no key frames");
        if (Array.Find(moments, moment => moment.vertArray.Length != moments[0].vertArray.Length) is { vertArray: not null } odd)
            throw new FormatException($"{name} has {moments[0].vertArray.Length} vertices at first, but {odd.vertArray.Length} at {odd.time} s");
        return new MeshAnimationAsset
        {
            name = name,
            _ActionName = name,
            _VertexNumber = moments[0].vertArray.Length,
            _FullTime = ValueReader.Number(length),
            _VerticesAnimationArray = [.. moments.OrderBy(moment => moment.time)],
        };
    }

    public static string Write(MeshAnimationAsset asset)
    {
        var text = new StringBuilder();
        text.Append(CultureInfo.InvariantCulture, $"{asset.name} {asset._FullTime}");
        foreach (var moment in asset._VerticesAnimationArray)
        {
            text.Append(CultureInfo.InvariantCulture, $" {KeyFrameSeparator} {moment.time}");
            foreach (var vertex in moment.vertArray) text.Append(CultureInfo.InvariantCulture, $" {vertex.X},{vertex.Y},{vertex.Z}");
        }
        return text.ToString();
    }

    /// <summary>
    /// Reads animations and transitions, which are separated by ";". An animation such as "fall 1 loop | …" has a name, a length in seconds, the word
    /// "loop" if it repeats, and its key frames after the first "|". The transition "rise &gt; fall go" is only possible if the condition "go" is
    /// met. The transition "fall &gt; rise" has no condition.
    /// </summary>
    public static MeshAnimatorController ReadController(string text)
    {
        const string Loop = " loop";
        var controller = new MeshAnimatorController();
        foreach (var part in text.Split(';', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (part.Contains('>'))
            {
                ReadTransition(controller, part);
                continue;
            }
            var head = part.Split(KeyFrameSeparator, 2);
            var isLoop = head[0].TrimEnd().EndsWith(Loop, StringComparison.Ordinal);
            if (isLoop) head[0] = head[0].TrimEnd()[..^Loop.Length];
            controller._MeshAnimationAssets.Add(Read(string.Join(KeyFrameSeparator, head)));
            controller._MeshAnimationLoops.Add(isLoop);
        }
        controller._DefaultAnimation = controller._MeshAnimationAssets.FirstOrDefault();
        controller._MeshAnimationVertexNumber = controller._DefaultAnimation?._VertexNumber ?? 0;
        if (controller._MeshAnimationAssets.Find(asset => asset._VertexNumber != controller._MeshAnimationVertexNumber) is { } odd)
            throw new FormatException($"{odd.name} has {odd._VertexNumber} vertices, but the first animation has {controller._MeshAnimationVertexNumber}");
        return controller;
    }

    static void ReadTransition(MeshAnimatorController controller, string text)
    {
        var words = SplitWords(text);
        if (words is not [var from, ">", var to, ..] || words.Length > 4)
            throw new FormatException($"expected FROM > TO and perhaps a condition, not \"{text}\"");
        controller._MeshAnimationTransitions.Add(new Vector2(Find(from), Find(to)));
        controller._MeshAnimationTransitionType.Add(false);
        controller._MeshAnimationTransitionName.Add(words.ElementAtOrDefault(3) ?? "");
        controller._HasExitTimes.Add(words.Length == 3);

        int Find(string name)
        {
            var index = controller._MeshAnimationAssets.FindIndex(asset => asset.name == name);
            return index >= 0 ? index : throw new FormatException($"there is no animation \"{name}\" before the transition \"{text}\"");
        }
    }

    static MeshAnimKeyFrame ReadKeyFrame(string text)
    {
        var words = SplitWords(text);
        if (words.Length < 2) throw new FormatException("a key frame needs its time and the positions of all vertices");
        return new MeshAnimKeyFrame(ValueReader.Number(words[0]), [.. words.Skip(1).Select(ValueReader.ReadVector3)]);
    }

    static string[] SplitWords(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}
