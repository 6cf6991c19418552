using static Shared.ZombieDefine;

namespace Client;

public sealed class ZombieVo
{
    public ZombieVo(zombie msg)
    {
        p_id = msg.id;
        ApplyData(msg);
    }

    public int p_id { get; }
    public int p_protoid { get; private set; }
    public int p_pos { get; private set; }
    public int p_hp { get; private set; }
    public byte p_status { get; private set; }
    /// <summary>The ID of the building that this zombie attacks.</summary>
    public int p_status_arg { get; private set; }

    /// <summary>Updates the data. Publishes an event for the building that is no longer attacked, and for the one that is attacked now.</summary>
    public void UpdataData(zombie msg)
    {
        var (wasInAttack, before) = (GetIsInAttack(), p_status_arg);
        ApplyData(msg);
        if (wasInAttack) Tell(before);
        if (GetIsInAttack()) Tell(p_status_arg);

        static void Tell(int building) => Event.ZOMBIE_CHANGE_ATTACK.Publish(building);
    }

    public bool GetIsInAttack() => p_status == (byte)Status.ATTACK;
    public bool GetIsInWeak() => p_status == (byte)Status.WAKE;
    public int GetAttackBuildingId() => p_status_arg;
    public int GetResModelId() => zombie_proto.Instance.Find(p_protoid.ToString(CultureInfo.InvariantCulture))?.modelId ?? 0;

    void ApplyData(zombie msg)
    {
        p_protoid = msg.protoid;
        p_pos = msg.pos;
        p_hp = msg.hp;
        p_status = msg.status;
        p_status_arg = msg.status_arg;
    }
}
