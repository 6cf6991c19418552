namespace Client.Tests.Heroes;

public class SkillTests : GameFixture
{
    [Fact]
    public void Bonuses_change_a_skill_its_buff_and_its_description()
    {
        LoadSkill("<shjcz>/<shxs>/<bfjl>/<bfrl>/<unitnumf_15_5>/<what>");
        var skill = new ActiveSkillData();
        skill.initDataByServer(7, 1, null);
        Assert.Equal("120/125%/50%/3/1.5/", skill.m_skillEffectDesc);

        skill.addSkillAdds([1, 2, 3]);
        Assert.Equal((150, 4, 0, 10), (skill.m_base_damage, skill.m_skillbuffData.m_duration_value, skill.m_skillbuffData.m_interval, skill.m_trigger_rate));
        Assert.StartsWith("150/", skill.m_skillEffectDesc);
        Assert.Equal([101, 300], skill.m_skillbuffData.m_skilleffectData.args(1)!);

        skill.m_overmaxnum = 2;
        skill.resetSkillDesc();
        Assert.Contains("[7cff75FF]2.5[-]", skill.m_skillEffectDesc);
    }

    [Fact]
    public void Strongest_skill_replacement_applies_and_keeps_the_hit_frames()
    {
        LoadSkill("");
        var skill = new ActiveSkillData();
        skill.initDataByServer(7, 1, [4, 5]);
        Assert.Equal((7, 9, "9"), (skill.m_skillId, skill.m_cost_magic, skill.m_skillname.Length == 0 ? "9" : skill.m_skillname));
        Assert.Equal((60, 0, 20), (skill.m_total_damagepercent, skill.LastCalFrameIndex, skill.LastCalFrameTime));
    }

    [Theory]
    [InlineData(1, "1,100", "1,50,2,20", "1,150,2,20")]
    [InlineData(1, "5,1", "1,5", "5,1,1,5")]
    [InlineData(3, "1,7,3,10,4,10", "2,9,3,5,4,6", "2,7,3,15,4,16")]
    [InlineData(6, "100,5", "50,6", "150,6")]
    [InlineData(87, "1,1,200,400", "9,9,50,9", "1,1,250,400")]
    [InlineData(101, "1,3,200", "2,4,50", "2,7,200")]
    [InlineData(187, "1,1,1,1,1,1,1,1", "2,2,2,2,2,2,2,2", "3,2,2,3,2,3,3,3")]
    public void Effect_values_are_added_as_their_type_defines(int type, string values, string added, string expected)
    {
        List<int> list = [.. values.Split(',').Select(int.Parse)];
        BattleEffectManager.effect_values_add(type, list, [.. added.Split(',').Select(int.Parse)]);
        Assert.Equal(expected, string.Join(',', list));
    }

    [Fact]
    public void Every_hero_skill_has_a_name_and_a_complete_description()
    {
        LoadGameTables();
        foreach (var row in skill_proto.Instance._table)
        {
            var skill = SkillManager.Instance.createSkillData(row.Number, 1, null)!;
            Assert.NotEmpty(skill.m_skillname);
            Assert.DoesNotContain('<', skill.m_skillEffectDesc);
            Assert.DoesNotContain("  ", skill.m_skillEffectDesc);
        }
        Assert.Empty(Errors);
        Assert.Equal("Strikes for 240%; 60% chance to stun.", SkillManager.Instance.createSkillData(5010103, 1, null)!.m_skillEffectDesc);
        Assert.Equal("More attack: +4%.", SkillManager.Instance.createSkillData(5010122, 1, null)!.m_skillEffectDesc);
    }

    void LoadSkill(string description)
    {
        LoadRows(new localization(), new localizationItem { id = "DES", word = description }, new localizationItem { id = "COMMON_PERCENT_STR", word = "{0}%" });
        LoadRows(new skill_proto(), new skill_protoItem { id = "7", type = 1, desc = "DES" }, new skill_protoItem { id = "8", type = 1 });
        LoadRows(new active_skill_proto(),
            new active_skill_protoItem { id = "7", base_damage = 120, damage_rate = 1255, buffid = 3, bufflevel = 1, buff_rate = 500, frame_list = [20], frameid_list = [1] },
            new active_skill_protoItem { id = "8", cost_magic = 9, frame_list = [20], frameid_list = [1] });
        LoadRows(new active_skill_frame_proto(), new active_skill_frame_protoItem { id = "7_1", damage_type = 2, damage_percent = 60 });
        LoadRows(new buff_proto(), new buff_protoItem { id = "3", duration_value = 3, interval = 2, effectid = 5 });
        LoadRows(new effect_proto(), new effect_protoItem { id = "5", type_1 = 1, args_1 = [101, 200] });
        LoadRows(new skilladd_proto(),
            new skilladd_protoItem { id = "1", skillid = 7, basedamage_add = 30, trigger_add = 10, buffdurationvalue_add = 500, buffinterval_dec = 9, effect_add1 = [101, 100] },
            new skilladd_protoItem { id = "2", skillid = 8, basedamage_add = 1000 },
            new skilladd_protoItem { id = "4", skillid = 7, replace_index = 2, replace_skillid = 7 },
            new skilladd_protoItem { id = "5", skillid = 7, replace_index = 5, replace_skillid = 8 });
    }

    void LoadRows(Iproto table, params TableRow[] rows) => LoadTable(table, Samples.TableText(rows));
}
