namespace StandIn;

/// <summary>Remedies from the bag, for use at home and in camps during the exploration.</summary>
public sealed class TreatmentRemedies(Game game) : IFeature
{
    public void Register(Routes on) => on.Msg<cure_replenish_c2s>(Use);

    /// <summary>
    /// Uses a remedy on a hero. Sends the response before the hero's new state: the client compares the two states to show which wounds were healed.
    /// </summary>
    void Use(Role role, cure_replenish_c2s ask)
    {
        var hero = role.Hero(ask.heroid);
        var remedy = role.ItemAt(ask.slot);
        var camp = ExplorationRunOf(role, ask);
        Refusal.If(game.Get<Treatment>().Occupies(role, hero.Id), Refusal.HeroIsBusy);
        var cures = game.Table<abnormal_card_proto>().FindById(remedy.Proto)?.effectid ?? [];
        byte[] cured = [.. hero.Wounds.Keys.Where(wound => cures.Contains(wound))];
        var health = TreatRules.HealthRestoredBy(role.Row(remedy.Proto), role.HeroRow(hero.Proto));
        Refusal.If(cured.Length == 0 && (hero.LostHealth == 0 || health == 0), Refusal.Failed);
        role.Send(new cure_replenish_s2c(hero.Id, ask.slot));
        role.Change(hero, each =>
        {
            each.LostHealth = Math.Max(0, Math.Min(each.LostHealth, HeroCondition.MaxHealth(role, each)) - health);
            foreach (var wound in cured) if (--each.Wounds[wound] == 0) each.Wounds.Remove(wound);
        });
        role.Use(remedy);
        if (camp is null)
        {
            role.Report(PlayerAction.TreatedHero, [hero.Id]);
            return;
        }
        camp.Remedies--;
        role.Send(new explore_hp_changed_s2c([hero.Id]));
        role.Send(new explore_camp_update_left_replenish_times_s2c((byte)camp.Remedies));
    }

    /// <summary>
    /// Returns the exploration run in which the hero takes part, or null if the hero is at home. During a run, refuses the remedy if the team is not
    /// in a camp or the hero has no health left.
    /// </summary>
    static Run? ExplorationRunOf(Role role, cure_replenish_c2s ask)
    {
        var run = role.Journey.Run?.Heroes.Contains(ask.heroid) == true ? role.Journey.Run : null;
        Refusal.If(run is not null != (ask.is_explore == 1), Refusal.HeroIsBusy);
        Refusal.If(run is not null && (run.Visit != SiteVisit.Camp || !HeroCondition.Stands(role, ask.heroid)), Refusal.Failed);
        Refusal.If(run?.Remedies == 0, Refusal.SoldOut);
        return run;
    }
}
