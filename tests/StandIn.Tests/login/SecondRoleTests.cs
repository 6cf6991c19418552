namespace StandIn.Tests;

public sealed class SecondRoleTests : RoleFixture
{
    [Fact]
    public async Task Account_has_one_role()
    {
        await AssertRefused<create_role_failed_s2c>(new create_role_request_c2s("Second", 1));
        Assert.Single(WithRole(static role => role.Account.Roles));
    }
}
