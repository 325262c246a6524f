using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Protocol;

namespace Lumora.Protocol.Tests;

/// <summary>Compares our fields and JSON with the library's, for every message of the schema.</summary>
public class MessageJsonTests
{
    static readonly MessageDescriptor[] kinds =
    [
        .. typeof(PbMessage)
            .Assembly.GetTypes()
            .Where(type => type.IsAssignableTo(typeof(IMessage)))
            .Select(type => ((IMessage)Activator.CreateInstance(type)!).Descriptor),
    ];

    [Fact]
    public void Every_message_has_the_fields_of_its_descriptor() =>
        Assert.All(
            kinds,
            kind =>
                Assert.Equal(
                    kind.Fields.InFieldNumberOrder().Select(field => (field.FieldNumber, field.Name, field.JsonName)),
                    MessageField.All(kind.ClrType).Select(field => (field.Number, field.Name, field.JsonName))
                )
        );

    [Fact]
    public void Every_message_is_written_as_the_library_writes_it()
    {
        var random = new Random(1);
        foreach (var message in kinds.SelectMany(kind => new[] { Filled(kind, random, 0), Filled(kind, random, 3) }))
            Assert.Equal(message.ToString(), MessageJson.Format(message));
    }

    [Fact]
    public void The_text_of_an_envelope_is_read_back()
    {
        var random = new Random(2);
        for (var i = 0; i < 10; i++)
        {
            var message = Filled(PbMessage.Descriptor, random, 4);
            Assert.Equal(message, MessageJson.Parse<PbMessage>(message.ToString()!));
        }
    }

    [Theory]
    [InlineData("""{ "NoSuchField": 1 }""")]
    [InlineData("""{ "ResCode": "many" }""")]
    [InlineData("""{ "ReqCmd": { } }""")]
    [InlineData("""{ "Res_Gate_Tick": 1 }""")]
    [InlineData("""{ "Req_Stage_HomeCreate": { "fanMap": [ 1 ] } }""")]
    public void A_text_that_does_not_fit_the_schema_is_refused(string json) =>
        Assert.Throws<FormatException>(() => MessageJson.Parse<PbMessage>(json));

    static IMessage Filled(MessageDescriptor kind, Random random, int depth)
    {
        var message = kind.Parser.ParseFrom([]);
        foreach (var field in depth == 0 ? [] : kind.Fields.InDeclarationOrder())
            if (field.IsMap)
                for (var i = 0; i < 2; i++)
                    ((IDictionary)field.Accessor.GetValue(message))[Value(field.MessageType.Fields[1])] = Value(
                        field.MessageType.Fields[2]
                    );
            else if (field.IsRepeated)
                for (var i = 0; i < 2; i++)
                    ((IList)field.Accessor.GetValue(message)).Add(Value(field));
            else
                field.Accessor.SetValue(message, Value(field));
        return message;

        object Value(FieldDescriptor field) =>
            field.FieldType switch
            {
                FieldType.Message => Filled(field.MessageType, random, depth - 1),
                FieldType.Enum => Enum.ToObject(field.EnumType.ClrType, random.Next(4)),
                FieldType.String => "a\"<中\n"[..random.Next(6)],
                FieldType.Bytes => ByteString.CopyFrom(new byte[random.Next(3)]),
                FieldType.Bool => random.Next(2) == 0,
                FieldType.Int32 => random.Next(-2, 3),
                FieldType.Int64 => random.Next(-2, 3) * (1L << 40),
                FieldType.UInt32 => (uint)random.Next(3),
                FieldType.UInt64 => (ulong)random.Next(3),
                var other => throw new NotSupportedException($"{other} is new in the schema: teach it to {nameof(MessageJson)} too."),
            };
    }
}
