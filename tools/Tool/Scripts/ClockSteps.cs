/*
 * Moves the device's and the server's clocks together, so that a script can reach moments that lie
 * hours or days away. MinutesPass, SetTime and LastMinute each work out a moment and pass it to
 * SetClocks. NoteEnd reads an end from the texts on screen and keeps it under a word, so it must
 * run before LastMinute uses that word. Dates and times of day are read and printed in China's
 * time, whatever zone the computer is in.
 */
using System.Text.RegularExpressions;
using Lumora.Engine;
using Lumora.Engine.Platform;
using Lumora.Engine.Ui;

namespace Lumora.Tool.Scripts;

/// <summary>Steps that let minutes or days pass on the device's and the server's clocks. They need a game without a window.</summary>
sealed class ClockSteps(ScriptClient client)
{
    /// <summary>
    /// A fixed offset is enough, as China keeps no daylight saving time.
    /// </summary>
    static readonly TimeSpan china = TimeSpan.FromHours(8);

    /// <summary>The moments that "note-end" keeps.</summary>
    readonly Dictionary<string, DateTimeOffset> ends = [];

    /// <summary>
    /// The cast fails in a game with a real window, whose clock cannot be set.
    /// </summary>
    static HeadlessSystem Device => (HeadlessSystem)Stage.Current.Host.System;

    [Step("minutes-pass MINUTES", "advances the device's and the server's clocks by MINUTES; only without a window")]
    void MinutesPass(string minutes) => SetClocks(Device.Now + TimeSpan.FromMinutes(int.Parse(minutes)));

    [Step("clock HH:MM [DAYS]", "lets time pass until it is HH:MM in China, that many days later; the next HH:MM without DAYS")]
    void SetTime(string rest)
    {
        var parts = rest.Split(' ');
        var now = Device.Now.ToOffset(china);
        // At 14:00, "09:00" has passed today and so means tomorrow, while "18:00" means today; the
        // present minute's exact start also moves on a day. DAYS replaces this choice and counts
        // from today's date.
        var then = new DateTimeOffset(now.Date, china) + TimeSpan.Parse(parts[0]);
        SetClocks(
            then.AddDays(
                parts.Length > 1 ? int.Parse(parts[1])
                : then > now ? 0
                : 1
            )
        );
    }

    [Step("time-zone NAME", "puts the player's computer into a time zone such as America/New_York")]
    void SetZone(string name)
    {
        Environment.SetEnvironmentVariable("TZ", name);
        // The runtime caches the local zone and would go on using the old one.
        TimeZoneInfo.ClearCachedData();
    }

    [Step(
        "note-end WORD NAME",
        "keeps, under WORD, the moment until which NAME says that something lasts: to the end of 2026年1月15日, or for 2天3小时"
    )]
    void NoteEnd(string rest)
    {
        if (rest.Split(' ') is not [var word, var name])
            throw new ArgumentException("write a word and a name");
        // Joins the texts below the object, so an end spread over several labels is read as one. A
        // missing object gives an empty text and thus the error below.
        var text = string.Join(' ', client.Driver.Find(name)?.GetComponentsInChildren<Text>().Select(part => part.Plain) ?? []);
        ends[word] = EndIn(text) ?? throw new ArgumentException($"\"{text}\" names no end");
        Console.WriteLine($"  {ends[word].ToOffset(china):yyyy-MM-dd HH:mm}");
    }

    [Step("last-minute WORD", "lets time pass until the last minute before the moment that \"note-end\" has kept")]
    void LastMinute(string word)
    {
        var moment = ends[word].AddMinutes(-1);
        // Refuses to turn the clocks back when the moment has already gone by.
        if (moment < Device.Now)
            throw new ArgumentException($"it was on {moment.ToOffset(china):yyyy-MM-dd HH:mm}");
        SetClocks(moment);
    }

    void SetClocks(DateTimeOffset time)
    {
        Device.Now = time;
        // Sends the absolute moment and not a difference, so both clocks agree even if they had
        // drifted apart.
        client.Do($$"""server {"lever":"clock","time":{{time.ToUnixTimeMilliseconds()}}}""");
    }

    /// <summary>The last date or the duration in a text; null when there is neither.</summary>
    static DateTimeOffset? EndIn(string text)
    {
        // A date goes before a duration, and of several the last counts, as in a range. The named
        // day is included: 2026年1月15日 ends on 16 January at 00:00.
        if (Regex.Matches(text, @"(\d{4})[年.](\d+)[月.](\d+)").LastOrDefault() is { } date)
            return new DateTimeOffset(Number(date, 1), Number(date, 2), Number(date, 3), 0, 0, 0, china).AddDays(1);
        // Adds up the parts: 2天3小时 is 51 hours from the device's present time. A sum of zero
        // counts as no end.
        var left = TimeSpan.Zero;
        foreach (Match part in Regex.Matches(text, @"(\d+)(天|小时|分|秒)"))
            left += part.Groups[2].Value switch
            {
                "天" => TimeSpan.FromDays(Number(part, 1)),
                "小时" => TimeSpan.FromHours(Number(part, 1)),
                "分" => TimeSpan.FromMinutes(Number(part, 1)),
                _ => TimeSpan.FromSeconds(Number(part, 1)),
            };
        return left > TimeSpan.Zero ? Device.Now + left : null;

        static int Number(Match match, int group) => int.Parse(match.Groups[group].Value);
    }
}
