namespace Client;

/// <summary>A window into which lessons point. Each offers what it has: things by their place, from 1, or by their row, or the one that matters.</summary>
public interface IGuideWindow
{
    UIWidget? GetGuideArea(int index) => null;
    UIWidget? GetGuideAreaByProto(int protoId) => null;
    UIWidget? GetGuildArea() => null;
}
