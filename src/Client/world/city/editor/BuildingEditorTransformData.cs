namespace Client;

/// <summary>A building's position and direction in the town editor. They may differ from the saved ones.</summary>
public sealed class BuildingEditorTransformData(int position, byte direction)
{
    const byte LastDirection = 4;

    public int p_start_coordinate { get; private set; } = position;
    public byte p_direction { get; private set; } = direction;

    public void UpdatePos(int position) => p_start_coordinate = position;
    public void UpdatePosAndDir(int position, byte direction) => (p_start_coordinate, p_direction) = (position, direction);
    public void DoTempChangeDir() => p_direction = p_direction >= LastDirection ? (byte)1 : (byte)(p_direction + 1);
}
