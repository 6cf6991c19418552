using System.Globalization;

namespace Client;

/// <summary>A zombie in the player's city, as the servers described it last.</summary>
public sealed class ZombieVo
{
    public enum ZombieStatus { IDLE = 1, ATTACK = 2, INTERRUPT = 3, WAKE = 4 }

    byte p_status;
    int p_status_arg, p_protoid;

    public ZombieVo(zombie msg)
    {
        p_id = msg.id;
        UpdataData(msg);
    }

    public int p_id { get; }
    /// <summary>Its tile.</summary>
    public int p_pos { get; private set; }
    public int p_hp { get; private set; }
    public ZombieStatus Status => (ZombieStatus)p_status;

    public void UpdataData(zombie msg) => (p_protoid, p_pos, p_hp, p_status, p_status_arg) = (msg.protoid, msg.pos, msg.hp, msg.status, msg.status_arg);

    public bool GetIsInAttack() => Status == ZombieStatus.ATTACK;
    public bool GetIsInWeak() => Status == ZombieStatus.WAKE;
    public int GetAttackBuildingId() => p_status_arg;
    public int GetResModelId() => zombie_proto.Instance.Find(p_protoid.ToString(CultureInfo.InvariantCulture))?.modelId ?? 0;
}
