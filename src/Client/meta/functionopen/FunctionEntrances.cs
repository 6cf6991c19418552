using System.Numerics;

namespace Client;

/// <summary>Where the icon of a new function flies.</summary>
public sealed class FunctionOpenInfo
{
    public int funcID;
    public Vector3 offsetPos;
    public Node? transform;
    public IOpenFunctionLock? functionLock;

    public static FunctionOpenInfo Create(int funcId, Node node) => new() { funcID = funcId, transform = node };

    public static FunctionOpenInfo Create(int funcId, Node node, IOpenFunctionLock? entrance, Vector3 offset = default) =>
        new() { funcID = funcId, transform = node, functionLock = entrance, offsetPos = offset };
}

/// <summary>A window with entrances to functions.</summary>
public interface IWindowFunctionOpen
{
    string windowName { get; }

    FunctionOpenInfo? GetOpenFuncTarget(int funcID);
    void CheckFunctionOpen();
    /// <summary>The announcement has begun.</summary>
    void FuncOpenShow(int funcID);
    void FlyIconStart(int funcID);
    void FlyIconComplete(int funcID);
}

/// <summary>An entrance that shows a lock while its function is closed.</summary>
public interface IOpenFunctionLock
{
    /// <summary>0 for one that is never locked.</summary>
    int funcID { get; }

    /// <summary>What it shows: open, locked, or nothing yet.</summary>
    bool? IsUnlocking { get; }

    void UnlockFucntion();
    void UpdateLockState(bool unlocking);
}
