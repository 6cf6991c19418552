namespace StandIn;

/// <summary>
/// Earlier versions did not save the login day on which a letter arrived. Uses the latest login day, so that the time until the letter expires starts
/// again.
/// </summary>
sealed class LoginDaysOfLetters : IRoleUpdate
{
    public void Apply(Role role)
    {
        foreach (var letter in role.State<Mailbox>().Letters.Where(static letter => letter.ArrivalLoginDays == 0))
            letter.ArrivalLoginDays = role.State<RoleRecord>().LoginDays;
    }
}
