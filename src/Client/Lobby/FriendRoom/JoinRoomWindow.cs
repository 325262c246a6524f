using System.Globalization;
using System.Text.RegularExpressions;
using Lumora.Engine.Platform;

namespace Lumora.Client.Lobby;

/// <summary>Keypad for a six-digit room number; the sixth digit sends the join request.</summary>
public sealed partial class JoinRoomWindow : BaseWindow
{
    const int Digits = 6,
        ResetKey = 9,
        ZeroKey = 10,
        DeleteKey = 11;
    const float SentAlpha = 0.45f;

    public ArtNumber[] topLabels = null!;
    public SceneObject invitationBtn = null!;
    public Text invitationText = null!;
    Invitation? invitation;
    string roomNumStr = "";

    /// <summary>The whole number has been sent. The next digit begins another one, unless the player deletes a wrong one.</summary>
    bool isSent;

    /// <summary>
    /// The keyboard and the mouse reach the same window: not this one while an answer is awaited, or while a question lies over it.
    /// </summary>
    bool IsReached => Stage.Single<FlatWorld>().HitTest(Transform.Middle())?.IsWithin(Object) == true;

    public override void Open(object?[] data)
    {
        base.Open(data);
        ResetNum();
        Stage.Host.System.ReadClipboard(OfferInvitation);
    }

    void OfferInvitation(string copied)
    {
        if (!this.IsAlive() || Invitation.Read(copied) is not { } found || !Visits.Current.IsElsewhere(found))
            return;
        invitation = found;
        invitationText.Value = $"去{(found.Host.Length > 0 ? Text.Literal(found.Host) : "好友")}的房间 {found.Room:000 000}";
        UpdateLabel();
    }

    void OnInvitation() => Visits.Current.Offer(invitation!);

    /// <summary>Also accepts digits from the keyboard, and a copied number.</summary>
    protected override void OnFrame()
    {
        if (isAnimating)
            return;
        foreach (var sign in Stage.Host.Input.Typed)
            if (char.IsAsciiDigit(sign) && IsReached)
                PutNumber(sign.ToString());
        if (Stage.Host.Input.Keys.Contains(Key.Backspace) && IsReached)
            DeleteNum();
        if (Stage.Host.Input.Keys.Contains(Key.Paste) && IsReached)
            Stage.Host.System.ReadClipboard(Paste);
    }

    /// <summary>A friend may have sent an invitation, the number alone, or the number in the midst of words.</summary>
    void Paste(string copied)
    {
        if (!this.IsAlive() || IsClosing || !IsReached)
            return;
        if (Invitation.Read(copied) is { } found && Visits.Current.IsElsewhere(found))
        {
            Visits.Current.Offer(found);
            return;
        }
        if (!RoomNumber().IsMatch(copied))
            return;
        ResetNum();
        foreach (var digit in RoomNumber().Match(copied).Value)
            PutNumber(digit.ToString());
    }

    [GeneratedRegex(@"(?<!\d)\d{6}(?!\d)", RegexOptions.ECMAScript)]
    private static partial Regex RoomNumber();

    /// <summary>Key indexes from 0: the digits 1 to 9, reset, 0, delete.</summary>
    void OnTouchItem(int i)
    {
        switch (i)
        {
            case >= 0 and < ResetKey:
                PutNumber((i + 1).ToString(CultureInfo.InvariantCulture));
                break;
            case ResetKey:
                ResetNum();
                break;
            case ZeroKey:
                PutNumber("0");
                break;
            case DeleteKey:
                DeleteNum();
                break;
        }
    }

    void PutNumber(string str)
    {
        if (isSent)
            ResetNum();
        roomNumStr += str;
        isSent = roomNumStr.Length == Digits;
        UpdateLabel();
        if (!isSent)
            return;
        GameUtils.JoinRoomWithNumber(int.Parse(roomNumStr, CultureInfo.InvariantCulture));
    }

    void DeleteNum()
    {
        isSent = false;
        if (roomNumStr.Length > 0)
            roomNumStr = roomNumStr[..^1];
        UpdateLabel();
    }

    void ResetNum()
    {
        isSent = false;
        roomNumStr = "";
        UpdateLabel();
    }

    /// <summary>A number that was sent is pale: the next digit takes its place.</summary>
    void UpdateLabel()
    {
        invitationBtn.SetActive(invitation != null && roomNumStr.Length == 0);
        for (var p = 0; p < topLabels.Length; p++)
        {
            var typed = p < roomNumStr.Length;
            topLabels[p].SetText(typed ? roomNumStr[p].ToString() : "");
            topLabels[p].Object.SetActive(typed);
            topLabels[p].Alpha = isSent ? SentAlpha : 1;
        }
    }
}
