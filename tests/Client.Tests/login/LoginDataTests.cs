using Engine;

namespace Client.Tests.Login;

public class LoginDataTests : GameFixture
{
    static LoginData Data => LoginData.Instance;

    [Fact]
    public void Accounts_are_restored_and_their_passwords_are_saved_encrypted()
    {
        var odd = new AccountData { account = "a#b@c%23", password = "secret#1@", last_serverid = "7", isvisit = true, lasttime = 5, uid = "u%1" };
        Data.addAccountToHistoryData(odd);
        Data.addAccountToHistoryData(new AccountData { account = "other" });
        Data.addAccountToHistoryData(new AccountData { account = "other", uid = "newer" });
        Data.setCurAccount(odd.account);
        Data.setTempPassword("typed it");
        Preferences.Save();

        Data.doClean();
        var read = Data.getCurAccountData()!;
        Assert.Equal((odd.password, odd.last_serverid, true, 5, odd.uid), (read.password, read.last_serverid, read.isvisit, read.lasttime, read.uid));
        Assert.Equal(["a#b@c%23 u%1", "other newer"], Data.getAccountHistoryData().Select(data => $"{data.account} {data.uid}"));
        Assert.Equal("typed it", Data.getTempPassword());
        foreach (var file in Directory.EnumerateFiles(DataFolder, "*", SearchOption.AllDirectories))
        {
            var text = WrittenLog.Read(file);
            Assert.DoesNotContain("secret", text);
            Assert.DoesNotContain("typed it", text);
        }
        if (OperatingSystem.IsWindows()) return;
        foreach (var file in (string[])["preferences.json", "account.key"])
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(Path.Combine(DataFolder, file)));
    }

    [Fact]
    public void Unreadable_accounts_are_skipped_and_stay_out_of_the_log()
    {
        Preferences.SetString("account_history_data", "hunter2#oops@old#clear1#-1#False#12#u1@bad#v1.AAAA#-1#False#13#u2");
        Preferences.SetString("account_tmp_data", "garbage");
        Data.doClean();
        Assert.Equal([("old", "clear1"), ("bad", "")], Data.getAccountHistoryData().Select(data => (data.account, data.password)));
        Assert.Null(Data.getTmpAccount());
        var log = WrittenLog.Of(DataFolder);
        Assert.Contains("read account error", log);
        Assert.DoesNotContain("hunter2", log);

        // A password that an earlier version stored as plain text is encrypted with the next change.
        Data.saveHistoryAccountData();
        Assert.DoesNotContain("clear1", Preferences.GetString("account_history_data"));
    }
}
