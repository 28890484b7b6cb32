namespace ZRQ.Tests;

public sealed class SessionTests : SdkTest
{
    private string SessionFile => PathOf("Tivane/vantor/sessionData");
    private string KeyFile => PathOf("Tivane/vantor/tokenKey");

    [Fact]
    public void Tokens_survive_a_restart_without_appearing_in_the_file_or_the_log()
    {
        LogIn();

        var session = Create(new Config { LogLevel = LogLevel.L0_Info }).Cache.Session;

        Assert.Equal(("S-secret", "R-secret"), (session.SessionToken, session.RefreshToken));
        Assert.Contains("\"SessionToken\"", File.ReadAllText(SessionFile));
        Assert.Contains("user-1", LogText);
        Assert.DoesNotContain("-secret", File.ReadAllText(SessionFile) + LogText);
        if (!OperatingSystem.IsWindows()) Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(KeyFile));
    }

    [Theory]
    [InlineData("""{"SessionToken":"S1"}""", "S1")]
    [InlineData("""{"SessionToken":"protected:v1:!"}""", null)]
    [InlineData("""{"SessionToken":"protected:v1:AAAA"}""", null)]
    [InlineData("""{"SessionToken":"S-secret""", null)]
    [InlineData("\"S-secret\"", null)]
    public void Reads_plain_tokens_and_ignores_damaged_ones(string content, string? expected)
    {
        LogIn();
        File.WriteAllText(SessionFile, content);

        Assert.Equal(expected, Create(new Config { LogLevel = LogLevel.L0_Info }).Cache.Session.SessionToken);
        Assert.DoesNotContain("S-secret", LogText);
    }

    [Fact]
    public void A_session_file_is_useless_to_another_installation()
    {
        LogIn();
        var copied = File.ReadAllText(SessionFile);
        File.Delete(KeyFile);
        LogIn();
        File.WriteAllText(SessionFile, copied);

        Assert.Null(Create().Cache.Session.SessionToken);
    }

    [Theory]
    [InlineData(TrustLevel.Level.Undefined, false)]
    [InlineData(TrustLevel.Level.Shadow, false)]
    [InlineData(TrustLevel.Level.Refresh, true)]
    public void Shadow_sessions_stay_in_memory(TrustLevel.Level level, bool stored)
    {
        Assert.True(LogIn(level).LoggedIn);
        Assert.Equal(stored, File.Exists(SessionFile));
    }

    [Fact]
    public void Only_a_hard_clear_forgets_the_session()
    {
        var context = LogIn();
        context.SetLoggedIn("user-1", "S2", null, TrustLevel.Level.Refresh, "vantor", null);

        context.ClearLoginSession(hardClear: false);
        Assert.False(context.LoggedIn);
        Assert.Equal("R-secret", Create().Cache.Session.RefreshToken);

        context.ClearLoginSession(hardClear: true);
        Assert.Null(context.Cache.Player.UserId);
        Assert.Null(context.Cache.Session.RefreshToken);
        Assert.False(File.Exists(SessionFile));
    }

    [Fact]
    public void A_read_only_disk_does_not_prevent_a_login()
    {
        var context = Create(new Config { LogLevel = LogLevel.L2_Warning, DiskIOHandler = new FaultyDisk(() => throw new UnauthorizedAccessException()) });

        context.SetLoggedIn("user-1", "S1", "R1", TrustLevel.Level.Full, "vantor", null);

        Assert.True(context.LoggedIn);
        Assert.Contains("Saving SessionData from Cache to Disk failed", LogText);
    }

    private InternalContext LogIn(TrustLevel.Level level = TrustLevel.Level.Full)
    {
        var context = Create(new Config { LogLevel = LogLevel.L0_Info });
        context.SetLoggedIn("user-1", "S-secret", "R-secret", level, "vantor", null);
        return context;
    }
}
