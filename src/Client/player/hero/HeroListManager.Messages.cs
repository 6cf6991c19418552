namespace Client;

public sealed partial class HeroListManager
{
    public void recv_hero_init_s2c(hero_init_s2c msg) => m_data.initAssistantData(msg.heros);

    public void recv_hero_add_s2c(hero_add_s2c msg)
    {
        m_data.addAssistantData(msg.heros);
        Event.HERO_ADD.Publish(msg.heros);
    }

    public void recv_hero_update_statu_s2c(hero_update_statu_s2c msg) => m_data.updateAssistantData(msg.heroid, msg.kvs);

    public void recv_hero_update_list_s2c(hero_update_list_s2c msg)
    {
        foreach (var hero in msg.heros) m_data.updateAssistantData(hero.heroid, hero.kvs);
    }

    public void recv_hero_delete_s2c(hero_delete_s2c msg)
    {
        m_data.deleteAssistantData(msg.heroids);
        Event.HERO_DELETE.Publish(msg.heroids);
    }

    public void recv_hero_decompose_success_s2c(hero_decompose_success_s2c msg)
    {
        SoundManager.Instance.playUIEffectSound("sound_footstep.mp3");
        Window?.DecSuccess(msg.return_rewards);
    }

    public void recv_hero_expand_bag_success_s2c(hero_expand_bag_success_s2c msg) =>
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("HERO_LIST_ADDSUC_STR");

    public void recv_hero_chip_compose_success_s2c(hero_chip_compose_success_s2c msg) =>
        Event.HEROCHIPSUC.Publish(msg.hero_protoid);

    /// <summary>Buys more hero slots.</summary>
    public void SendAddNum() => send_hero_expand_bag_c2s();

    public void send_hero_decompose_c2s(List<long> heroids) => HeroListPacket.send_hero_decompose_c2s([.. heroids]);
}
