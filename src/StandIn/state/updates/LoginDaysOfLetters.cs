namespace StandIn;

/// <summary>Restarts the time until expiry for letters from earlier versions, which did not save the login day of a letter's arrival.</summary>
sealed class LoginDaysOfLetters : IRoleUpdate
{
    public void Apply(Role role)
    {
        foreach (var letter in role.State<Mailbox>().Letters.Where(static letter => letter.Day == 0)) letter.Day = role.State<RoleRecord>().LoginDays;
    }
}
