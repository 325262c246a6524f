/*
 * Saves pictures of the game at a fixed interval of game time. The step stores folder and interval
 * and hooks a handler to the game's Passed event, which adds up the time and writes a file
 * whenever enough has gone by.
 */
using System.Globalization;

namespace Lumora.Tool.Scripts;

/// <summary>Saves a row of pictures while a script goes on.</summary>
sealed class FilmSteps(ScriptClient client)
{
    readonly BoxedGame game = client.Game;
    string? film;
    float every,
        sincePicture;

    [Step("film FOLDER SECONDS", "from here on, saves a picture every SECONDS, named by the game's clock")]
    void Film(string rest)
    {
        var parts = rest.Split(' ');
        if (parts is not [var folder, var seconds])
            throw new ArgumentException("write a folder and the seconds between two pictures");
        // Hooked only the first time; a second hook would count all time twice. Later calls just
        // change folder and interval.
        if (film == null)
            game.Passed += Photograph;
        (film, every) = (folder, float.Parse(seconds, CultureInfo.InvariantCulture));
        Directory.CreateDirectory(folder);
    }

    void Photograph(float seconds)
    {
        if (film == null || (sincePicture += seconds) < every)
            return;
        // The excess is dropped, not carried over: with an interval of 0.5 and frames of 0.2, a
        // picture comes every 0.6.
        sincePicture = 0;
        File.WriteAllBytes(Path.Combine(film, FormattableString.Invariant($"{game.Played:0000.00}.png")), game.Picture());
    }
}
