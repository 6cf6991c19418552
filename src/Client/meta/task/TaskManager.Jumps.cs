namespace Client;

// The ways from a task or an item to the place in the game where it goes on. None is open yet.
public sealed partial class TaskManager
{
    /// <summary>Names a place.</summary>
    public string getJumpDes(int type, List<int>? desid) =>
        LanguageManager.Instance.getLanStr(jump_proto.Instance.FindById(type)?.itemdes, [.. (desid ?? []).Cast<object?>()]);

    public bool IsCanJump(int jumpid) => false;
}
