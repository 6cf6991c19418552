namespace StandIn;

/// <summary>Lets the time until letters expire start now, if they do not say on which login day they arrived.</summary>
sealed class LoginDaysOfLetters : IRoleUpdate
{
    public void Apply(Role role)
    {
        foreach (var letter in role.State<Mailbox>().Letters.Where(static letter => letter.Day == 0)) letter.Day = role.State<RoleRecord>().LoginDays;
    }
}
