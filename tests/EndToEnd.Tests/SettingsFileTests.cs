/*
 * Checks how SettingsFile reads the player's settings: which entries it takes, which it reports,
 * and what remains when something is wrong. Read writes a text into a temporary folder and opens
 * that folder, and the tests then look at the problems and at the client's and the host's
 * settings. A last test compares the known entries with the page that documents them.
 */
using System.Security.Cryptography;
using System.Text.Json;
using Lumora.Client.Framework;
using Lumora.Desktop;
using Lumora.Desktop.Host;
using Lumora.Engine.World;

namespace Lumora.EndToEnd.Tests;

public sealed class SettingsFileTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("lumora-settings").FullName;

    public void Dispose() => Directory.Delete(folder, true);

    /// <summary>
    /// SettingsFile takes the folder and finds the file by its fixed name, so the text has to be
    /// written before the object is made.
    /// </summary>
    SettingsFile Read(string text)
    {
        File.WriteAllText(Path.Combine(folder, SettingsFile.Name), text);
        return new(folder);
    }

    /// <summary>
    /// Where a value contains "s3cret", the test can recognise it should it leak into the message.
    /// The Location with 113.264 first has its two numbers in the wrong order.
    /// </summary>
    [Theory]
    [InlineData("\"Environment\": \"s3cret\"")]
    [InlineData("\"WebContentHost\": \"file:///s3cret\"")]
    [InlineData("\"ProductionHost\": \"https://s3cret/\"")]
    [InlineData("\"CipherKey\": \"s3cret\"")]
    [InlineData("\"MapKey\": null")]
    [InlineData("\"UpdateBundles\": \"s3cret\"")]
    [InlineData("\"DeviceLevel\": 3")]
    [InlineData("\"Location\": \"s3cret\"")]
    [InlineData("\"Location\": \"113.264,23.129\"")] // no latitude is above 90
    [InlineData("\"PatchPublicKey\": \"s3cret\"")]
    [InlineData("\"PatchPublicKey\": \"c2VjcmV0\"")]
    [InlineData("\"NoSuchEntry\": \"s3cret\"")]
    public void A_bad_entry_is_named_without_its_value_and_the_others_count(string entry)
    {
        // The bad entry stands among good ones. The text also holds a comment, a comma after the
        // last entry and "storeid" in small letters, all of which must be accepted.
        var file = Read($$"""{ {{entry}}, /* note */ "storeid": "42", "DownloadPage": "https://example.org/get", }""");
        var problem = Assert.Single(file.Problems);
        // The part before the first colon is the name with its quotation marks, even when the
        // value is an address with colons of its own.
        Assert.Contains(entry.Split(':')[0], problem);
        Assert.DoesNotContain("s3cret", problem);
        // Compares all the settings with fresh defaults, so the bad entry must have left its
        // setting at the default and changed no other.
        Assert.Equivalent(new ClientSettings { StoreId = "42" }, file.Client, strict: true);
        Assert.Equivalent(new HostSettings { DownloadPage = "https://example.org/get" }, file.Host, strict: true);
    }

    /// <summary>
    /// The first text breaks off in the middle; the second is valid JSON, but a list where an
    /// object is needed.
    /// </summary>
    [Theory]
    [InlineData("{ \"StoreId\": ")]
    [InlineData("[]")]
    public void A_damaged_file_gives_the_defaults(string text)
    {
        var file = Read(text);
        Assert.Single(file.Problems);
        Assert.False(file.NamesServer);
    }

    [Fact]
    public void A_server_address_is_completed_and_replaces_the_server_in_the_box()
    {
        // The address has no path, and /server1/ is added to it.
        var file = Read("""{ "ServerAddress": "http://10.0.0.5:9100" }""");
        Assert.Equal((true, "http://10.0.0.5:9100/server1/"), (file.NamesServer, file.Server!.ToString()));
    }

    [Fact]
    public void A_position_and_a_key_are_taken_as_the_tools_and_the_documentation_write_them()
    {
        // A fresh key on each run. Serialize adds the quotation marks and any escapes, so the key
        // can stand in the JSON text as it is.
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var file = Read(
            $$"""{ "Location": "23.129,113.264", "PatchPublicKey": {{JsonSerializer.Serialize(PatchFile.PublicKeyOf(key))}} }"""
        );
        Assert.Empty(file.Problems);
        Assert.Equal(("23.129,113.264", PatchFile.PublicKeyOf(key)), (file.Host.Location, file.Client.PatchPublicKey));
    }

    [Fact]
    public void Every_entry_is_described()
    {
        var page = File.ReadAllText(Path.Combine(WorldFiles.Root, "..", "docs", "settings.md"));
        // The names come from the settings types, so a new setting fails this test until the page
        // has it between backquotes.
        var entries = SettingsFile.EntriesOf(typeof(ClientSettings)).Concat(SettingsFile.EntriesOf(typeof(HostSettings)));
        Assert.All(entries, entry => Assert.True(page.Contains($"`{entry.Name}`"), $"docs/settings.md lacks {entry.Name}"));
    }
}
