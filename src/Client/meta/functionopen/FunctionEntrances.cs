namespace Client;

/// <summary>
/// A function of the game, such as the guild, and the button that opens it. When the function is unlocked, an icon flies to the button.
/// </summary>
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

/// <summary>A window with buttons for game features that the player has to unlock.</summary>
public interface IWindowFunctionOpen
{
    string windowName { get; }

    FunctionOpenInfo? GetOpenFuncTarget(int funcID);
    void CheckFunctionOpen();
    /// <summary>
    /// The window is notified three times while a new function is announced: when the announcement starts, when the function's icon starts to fly,
    /// and when the icon has arrived.
    /// </summary>
    void FuncOpenShow(int funcID);
    void FlyIconStart(int funcID);
    void FlyIconComplete(int funcID);
}

/// <summary>A button that shows a lock until its function is unlocked.</summary>
public interface IOpenFunctionLock
{
    /// <summary>The ID of the game feature that must be unlocked before the button works. 0 if the button is never locked.</summary>
    int funcID { get; }

    /// <summary>Whether the button looks unlocked. Null until its state is set for the first time.</summary>
    bool? IsUnlocking { get; }

    void UnlockFucntion();
    void UpdateLockState(bool unlocking);
}
