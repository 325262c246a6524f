using Protocol;

namespace Lumora.TableServer.Play;

/// <summary>Chat at the table. The server relays messages and guarantees only the sender's id.</summary>
abstract partial class Room
{
    const int LongestText = 60;

    /// <summary>In milliseconds. The others' music and voice queue wait as long as a clip claims to last.</summary>
    const int LongestVoice = 12_000;

    /// <summary>In bytes.</summary>
    const int LargestVoice = 256 * 1024;
    const int LongestPosition = 500;

    /// <summary>As many as fly at a player in the client's burst.</summary>
    const int MostThrown = 5;

    /// <summary>Relays a phrase or emotion to the other players; the sender's client shows it locally.</summary>
    public void Relay(Player speaker, Req_Home_ShortcutText? said)
    {
        // Blessings must be paid for, so they have a route of their own.
        if (said is null or { Type: (int)ChatType.Blessing } || said.Type == (int)ChatType.Thrown && !AllowsThrownEmotions)
            return;
        TellOthers(
            speaker,
            new()
            {
                ResHomeShortcutText = new()
                {
                    Uid = speaker.Uid,
                    Type = said.Type,
                    Id = said.Id,
                    TargetUid = said.TargetUid,
                    SendNum = Math.Min(said.SendNum, MostThrown),
                    ClBubbleId = said.ClBubbleId,
                },
            }
        );
        RobotChat.Reply(speaker, said);
    }

    /// <summary>Relays typed text to everybody; the sender's client shows it only when it comes back.</summary>
    public void Relay(Player speaker, Req_Home_InputChat? said)
    {
        if (said is null || !VisibleText.SignsOf(said.InputText).Any())
            return;
        // By whole characters: half an emoji is no valid text.
        var text = string.Concat(said.InputText.EnumerateRunes().Take(LongestText));
        TellAll(
            new()
            {
                ResHomeInputChat = new()
                {
                    Uid = speaker.Uid,
                    InputText = text,
                    ClBubbleId = said.ClBubbleId,
                },
            }
        );
    }

    public void Relay(Player speaker, Req_Stage_VoiceChat? said)
    {
        if (said?.Msg is not { } voice || voice.Data.Length > LargestVoice || voice.Duration > LongestVoice || !AllowsVoice)
            return;
        TellOthers(
            speaker,
            new()
            {
                PushStageVoiceChat = new()
                {
                    Msg = voice,
                    HomeId = Id,
                    Sender = speaker.Uid,
                    ClBubbleId = said.ClBubbleId,
                },
            }
        );
    }

    public void Move(Player player, string position)
    {
        if (position.Length > LongestPosition)
            return;
        player.Position = position;
        TellAll(
            new()
            {
                PushStagePlayerPosition = new() { Uid = player.Uid, Position = position },
            }
        );
    }
}
