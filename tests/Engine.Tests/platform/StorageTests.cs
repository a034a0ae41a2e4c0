using Quorvex;

namespace Engine.Tests;

public sealed class StorageTests : IDisposable
{
    private readonly string data = Directory.CreateTempSubdirectory("quorvex-storage-").FullName;

    public void Dispose()
    {
        Platform.Close();
        Directory.Delete(data, recursive: true);
    }

    [Fact]
    public void Only_saved_changes_outlive_a_killed_program()
    {
        Start();
        Prefs.Set("Text", "Ωmega & \"quotes\"");
        Prefs.Set("Number", -7);
        Prefs.Set("Float", 1f);
        Prefs.Set("Gone", 1);
        Prefs.Save();
        Prefs.Set("Text", "changed");
        Prefs.Delete("Number");

        Start();
        Assert.Equal("Ωmega & \"quotes\"", Prefs.Get("Text"));
        Assert.Equal(-7, Prefs.Get("Number", 0));
        Assert.Equal(1f, Prefs.Get("Float", 0f));
        Prefs.Delete("Gone");
        Platform.Close();

        Start();
        Assert.False(Prefs.Has("Gone"));
    }

    [Fact]
    public void A_value_has_one_type()
    {
        Start();
        Prefs.Set("Key", 5);
        Assert.Equal(0.5f, Prefs.Get("Key", 0.5f));
        Assert.Equal("default", Prefs.Get("Key", "default"));
        Prefs.Set("Key", "five");
        Assert.Equal(3, Prefs.Get("Key", 3));
        Prefs.Delete("Key");
        Assert.False(Prefs.Has("Key"));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{ \"Texts\": { \"Name\": \"An")]
    [InlineData("{ \"Texts\": { \"Name\": null } }")]
    [InlineData("null")]
    public void A_damaged_file_is_set_aside(string content)
    {
        Start();
        var file = Path.Combine(Platform.DataFolder, "preferences.json");
        File.WriteAllText(file, content);

        Start();
        Assert.Equal("nobody", Prefs.Get("Name", "nobody"));
        Assert.Equal(content, File.ReadAllText(file + ".damaged"));
        Prefs.Set("Name", "Ann");
        Prefs.Save();

        Start();
        Assert.Equal("Ann", Prefs.Get("Name"));
    }

    [Fact]
    public void Two_programs_with_one_file_keep_each_others_changes()
    {
        var file = Path.Combine(data, "shared.json");
        PrefsFile first = new(file), second = new(file);
        first.Set("Music", "off");
        first.Set("Race", 1);
        first.Save();
        second.Set("Code", "mine");
        second.Save();
        first.Delete("Race");
        first.Save();
        PrefsFile later = new(file);
        Assert.True(later.TryGet("Code", out string code) && later.TryGet("Music", out string music) && (code, music) == ("mine", "off"));
        Assert.False(later.Has("Race"));

        File.WriteAllText(file, "damaged");
        later.Set("Race", 2);
        later.Save();
        Assert.True(new PrefsFile(file).Has("Code"));
    }

    [Fact]
    public void Profiles_share_nothing()
    {
        Start("one");
        Prefs.Set("Name", "Ann");
        Prefs.Save();
        var device = Platform.DeviceId;

        Start("two");
        Assert.False(Prefs.Has("Name"));
        Assert.NotEqual(device, Platform.DeviceId);

        Start("one");
        Assert.Equal("Ann", Prefs.Get("Name"));
        Assert.Equal(device, Platform.DeviceId);
        Assert.Throws<ArgumentException>(() => Start("../one"));
    }

    [Fact]
    public void A_device_keeps_its_id_as_soon_as_there_is_a_place()
    {
        var place = Path.Combine(data, "late");
        File.WriteAllText(place, "no folder");
        Start("late");
        var device = Platform.DeviceId;
        File.Delete(place);
        Directory.CreateDirectory(place);
        Assert.Equal(device, Platform.DeviceId);

        Start("late");
        Assert.Equal(device, Platform.DeviceId);
    }

    [Fact]
    public void A_protected_value_stands_in_one_file_that_only_the_user_reads()
    {
        const string secret = "open-sesame-0815";
        Start();
        Prefs.Set("StorageTestCode", secret);
        Prefs.Save();
        Prefs.Protect("StorageTestCode");
        Assert.Equal(secret, Prefs.Get("StorageTestCode"));
        Assert.Equal(["protected.json"], FilesWith(secret));

        // Damage must not bring it into the log.
        var file = Path.Combine(Platform.DataFolder, "protected.json");
        if (!OperatingSystem.IsWindows())
            Assert.Equal(UnixFileMode.UserRead | UnixFileMode.UserWrite, File.GetUnixFileMode(file));
        File.WriteAllText(file, File.ReadAllText(file).Replace($"\"{secret}\"", secret, StringComparison.Ordinal));
        Start();
        Assert.Equal(["protected.json.damaged"], FilesWith(secret));

        Prefs.Set("StorageTestCode", secret);
        Prefs.Save();
        Prefs.Delete("StorageTestCode");
        Prefs.Save();
        Assert.Equal(["protected.json.damaged"], FilesWith(secret));
    }

    private void Start(string profile = "default") => Platform.Open(new() { Data = data, Profile = profile });

    private static IEnumerable<string?> FilesWith(string text) =>
        Directory.GetFiles(Platform.DataFolder).Where(file => File.ReadAllText(file).Contains(text, StringComparison.Ordinal)).Select(Path.GetFileName);
}
