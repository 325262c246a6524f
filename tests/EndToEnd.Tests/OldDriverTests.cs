/*
 * Starts the program under Mesa's softpipe driver and passes once its window can be placed.
 */
namespace Lumora.EndToEnd.Tests;

public sealed class OldDriverTests
{
    [Fact]
    public void A_driver_that_draws_one_sample_a_pixel_shows_the_game()
    {
        const string Driver = "GALLIUM_DRIVER";
        var home = Directory.CreateTempSubdirectory("lumora-one-sample").FullName;
        // The program inherits this variable when it starts; setting it to null afterwards removes
        // it for the tests that follow.
        Environment.SetEnvironmentVariable(Driver, "softpipe");
        try
        {
            using var program = new RunningProgram(home);
            program.PlaceAt(0); // the window appears with its first picture
        }
        finally
        {
            Environment.SetEnvironmentVariable(Driver, null);
        }
        Directory.Delete(home, recursive: true);
    }
}
