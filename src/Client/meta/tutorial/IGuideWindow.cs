namespace Client;

/// <summary>
/// A window with targets for lessons. A window implements the methods that it needs: by index from 1, by row ID, or for its only target.
/// </summary>
public interface IGuideWindow
{
    UIWidget? GetGuideArea(int index) => null;
    UIWidget? GetGuideAreaByProto(int protoId) => null;
    UIWidget? GetGuildArea() => null;
}
