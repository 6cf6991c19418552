namespace StandIn;

/// <summary>Restarts the time until letters expire, for letters that do not contain the login day of their arrival.</summary>
sealed class LoginDaysOfLetters : IRoleUpdate
{
    public void Apply(Role role)
    {
        foreach (var letter in role.State<Mailbox>().Letters.Where(static letter => letter.Day == 0)) letter.Day = role.State<RoleRecord>().LoginDays;
    }
}
