using Google.Protobuf;
using Google.Protobuf.Reflection;
using Protocol;

namespace Lumora.Protocol.Tests;

public class SchemaTests
{
    public static TheoryData<FileDescriptor, int, int> Files =>
        new()
        {
            { PbMessageReflection.Descriptor, 1, 26590 },
            { CommMessageReflection.Descriptor, 25, 3412 },
            { ApiGateMessageReflection.Descriptor, 9, 556 },
            { BeanGateMessageReflection.Descriptor, 0, 42 },
            { GateGameMessageReflection.Descriptor, 3, 310 },
            { CenterGameMessageReflection.Descriptor, 1, 585 },
            { DbLogGameMessageReflection.Descriptor, 1, 267 },
            { ApiDeskMessageReflection.Descriptor, 66, 7902 },
            { BeanCardMessageReflection.Descriptor, 11, 1804 },
            { BeanDeskMessageReflection.Descriptor, 83, 21220 },
            { ApiStageMessageReflection.Descriptor, 168, 14405 },
            { BeanStageMessageReflection.Descriptor, 31, 6502 },
            { ApiHomeMessageReflection.Descriptor, 46, 7348 },
            { BeanHomeMessageReflection.Descriptor, 5, 1661 },
            { ApiRelationMessageReflection.Descriptor, 86, 7413 },
            { BeanRelationMessageReflection.Descriptor, 10, 1770 },
        };

    // A peer built from the same files has descriptors of exactly these sizes: one moved field or stray option shows.
    [Theory, MemberData(nameof(Files))]
    public void Every_file_compiles_to_its_known_descriptor(FileDescriptor file, int messages, int bytes) =>
        Assert.True(
            (messages, bytes) == (file.MessageTypes.Count, file.SerializedData.Length),
            $"{file.Name} has another size. If you only added to it, write here: {file.MessageTypes.Count}, {file.SerializedData.Length}"
        );

    public static TheoryData<IMessage, string> Frames =>
        new()
        {
            {
                new PbMessage
                {
                    ReqCmd = "gate.gate.tick",
                    ReqUid = 7,
                    ReqGateTick = new(),
                },
                "12 0E 67 61 74 65 2E 67 61 74 65 2E 74 69 63 6B 18 07 E2 3E 00"
            },
            {
                new PbMessage
                {
                    ReqCmd = "stage.player.info",
                    ReqUid = 1234,
                    ResGroupId = 2,
                },
                "12 11 73 74 61 67 65 2E 70 6C 61 79 65 72 2E 69 6E 66 6F 18 D2 09 58 02"
            },
            {
                new PbMessage
                {
                    ReqCmd = "home.desk.putdown",
                    ReqUid = 1234,
                    ReqHomeId = 654321,
                    ReqDeskPutdown = new() { Sid = 17 },
                },
                "12 11 68 6F 6D 65 2E 64 65 73 6B 2E 70 75 74 64 6F 77 6E 18 D2 09 20 F1 F7 27 AA BE 01 02 08 11"
            },
            {
                new PbMessage { ResStageChangeDesk = new() },
                "AA FB 01 00"
            },
            {
                new PbMessage { SyncRechargeDone = new() { TotalRecharge = 600 } },
                "FA F3 18 03 18 D8 04"
            },
            {
                new UserItems
                {
                    Items =
                    {
                        [130004] = new() { Id = 130004, Data = 2 },
                    },
                },
                "0A 0C 08 D4 F7 07 12 06 10 D4 F7 07 18 02"
            },
            {
                new Req_Desk_LicenceSelect { SidList = { 1, 2, 300 } },
                "0A 04 01 02 AC 02"
            },
            {
                new Bean_Home_HomeInfo { RestartMatchRoundNum = { 1, 2 } },
                "92 01 02 01 02"
            },
        };

    [Theory, MemberData(nameof(Frames))]
    public void Messages_are_written_byte_for_byte_and_read_back(IMessage message, string hex)
    {
        Assert.Equal(Bytes(hex), message.ToByteArray());
        Assert.Equal(message, message.Descriptor.Parser.ParseFrom(Bytes(hex)));
    }

    [Fact]
    public void Numbers_arrive_packed_or_unpacked()
    {
        Assert.Equal([1, 2, 300], Req_Desk_LicenceSelect.Parser.ParseFrom(Bytes("08 01 08 02 08 AC 02")).SidList);
        Assert.Equal([1, 2], Bean_Home_HomeInfo.Parser.ParseFrom(Bytes("90 01 01 90 01 02")).RestartMatchRoundNum);
    }

    [Fact]
    public void Unknown_fields_are_kept_and_written_last()
    {
        var message = PbMessage.Parser.ParseFrom(Bytes("9A BF 02 00"));
        message.SyncRechargeDone = new() { TotalRecharge = 600 };
        Assert.Equal(Bytes("FA F3 18 03 18 D8 04 9A BF 02 00"), message.ToByteArray());
    }

    [Fact]
    public void A_log_shows_no_secret()
    {
        var login = new PbMessage
        {
            ReqCmd = "gate.gate.login",
            ApiGateLogin = new() { Uid = 7, ValidInfo = "very\"secret" },
        };
        var text = LogText.Of(login);
        Assert.DoesNotContain("secret", text);
        Assert.Contains("gate.gate.login", text);
        Assert.Contains("secret", login.ToString());
        Assert.DoesNotContain("23.12", LogText.Of(new PbMessage { ReqStagePlayerPositionUpdate = new() { Position = "23.12,113.26" } }));
    }

    [Fact]
    public void A_log_masks_phone_numbers_and_storage_credentials_but_names_the_key()
    {
        var text = LogText.Of(
            new PbMessage
            {
                PushStageGlobalInfo = new() { PhoneNum = "hidden-number" },
                ReqStageMobileCheckCode = new() { PhoneCode = "hidden-code" },
                ResOssStsAccount = new()
                {
                    AccessKeyId = "key-7",
                    AccessKeySecret = "hidden-secret",
                    SecurityToken = "hidden-token",
                },
            }
        );
        Assert.DoesNotContain("hidden", text);
        Assert.Contains("key-7", text);
    }

    static byte[] Bytes(string hex) => Convert.FromHexString(hex.Replace(" ", ""));
}
