using System.Buffers;
using System.Buffers.Binary;
using System.IO.Pipelines;
using System.Net;
using System.Net.Security;
using System.Security.Authentication;
using System.Security.Cryptography.X509Certificates;
using Microsoft.AspNetCore.Connections;

namespace Lumora.TableServer.Web;

/// <summary>
/// Encrypts the connections of clients that ask for it. Browsers and older versions of the game speak plainly on the same ports.
/// </summary>
sealed class Encryption(X509Certificate2 certificate, AddressLimits limits, Greetings greetings) : IDisposable
{
    /// <summary>Every encrypted connection begins with this byte, and no plain request does.</summary>
    const byte Handshake = 22;

    /// <summary>The length of what a connection begins with stands in its fourth and fifth byte.</summary>
    const int HeaderSize = 5;

    static readonly TimeSpan patience = TimeSpan.FromSeconds(10);

    /// <summary>Made once: for each connection it would cost more than all the rest.</summary>
    readonly SslServerAuthenticationOptions options = new()
    {
        ServerCertificateContext = SslStreamCertificateContext.Create(certificate, null, offline: true),
    };

    public void Dispose() => certificate.Dispose();

    /// <param name="peer">Who connects.</param>
    public async Task Serve(ConnectionContext connection, IPAddress peer, ConnectionDelegate next)
    {
        var plain = connection.Transport;
        SslStream? secure = null;
        try
        {
            using (var late = CancellationTokenSource.CreateLinkedTokenSource(connection.ConnectionClosed))
            {
                late.CancelAfter(patience);
                var begun = await plain.Input.ReadAsync(late.Token);
                var isEncrypted = begun.Buffer.FirstSpan is [Handshake, ..];
                plain.Input.AdvanceTo(begun.Buffer.Start);
                if (isEncrypted)
                {
                    await HearGreeting(plain.Input, late.Token);
                    using var lease = await limits.Greet(peer, late.Token);
                    secure = new SslStream(new PipeStream(plain));
                    await await Answer(secure, peer, late.Token);
                    connection.Transport = new SecurePipe(secure);
                }
            }
            await next(connection);
        }
        catch (Exception gone) when (gone is OperationCanceledException or IOException or AuthenticationException) { }
        finally
        {
            connection.Transport = plain;
            if (secure != null)
                await secure.DisposeAsync();
        }
    }

    /// <summary>Waits until the client's whole greeting is there, so that who sends half of it costs nothing.</summary>
    static async Task HearGreeting(PipeReader input, CancellationToken end)
    {
        while (true)
        {
            var heard = await input.ReadAsync(end);
            var isWhole = heard.IsCompleted || IsWhole(heard.Buffer);
            input.AdvanceTo(heard.Buffer.Start, isWhole ? heard.Buffer.Start : heard.Buffer.End);
            if (isWhole)
                return;
        }
    }

    static bool IsWhole(ReadOnlySequence<byte> greeting)
    {
        Span<byte> header = stackalloc byte[HeaderSize];
        if (greeting.Length < HeaderSize)
            return false;
        greeting.Slice(0, HeaderSize).CopyTo(header);
        return greeting.Length >= HeaderSize + BinaryPrimitives.ReadUInt16BigEndian(header[^2..]);
    }

    /// <summary>Answers the greeting in its turn.</summary>
    /// <returns>What is left to do then: to hear whether the client goes on.</returns>
    async Task<Task> Answer(SslStream secure, IPAddress peer, CancellationToken end)
    {
        var agreed = Task.CompletedTask;
        // The greeting is there, so all that costs time is done at once, before this returns.
        await greetings.Answer(peer, () => agreed = secure.AuthenticateAsServerAsync(options, end));
        return agreed;
    }

    sealed class SecurePipe(SslStream secure) : IDuplexPipe
    {
        public PipeReader Input { get; } = PipeReader.Create(secure, new(leaveOpen: true));
        public PipeWriter Output { get; } = PipeWriter.Create(secure, new(leaveOpen: true));
    }

    /// <summary>Both directions of a connection as one stream.</summary>
    sealed class PipeStream(IDuplexPipe pipe) : Stream
    {
        readonly Stream input = pipe.Input.AsStream(leaveOpen: true),
            output = pipe.Output.AsStream(leaveOpen: true);

        public override bool CanRead => true;
        public override bool CanWrite => true;
        public override bool CanSeek => false;
        public override long Length => throw new NotSupportedException();
        public override long Position
        {
            get => throw new NotSupportedException();
            set => throw new NotSupportedException();
        }

        public override int Read(byte[] buffer, int offset, int count) => input.Read(buffer, offset, count);

        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken end = default) => input.ReadAsync(buffer, end);

        public override void Write(byte[] buffer, int offset, int count) => output.Write(buffer, offset, count);

        public override ValueTask WriteAsync(ReadOnlyMemory<byte> buffer, CancellationToken end = default) =>
            output.WriteAsync(buffer, end);

        public override void Flush() => output.Flush();

        public override Task FlushAsync(CancellationToken end) => output.FlushAsync(end);

        public override long Seek(long offset, SeekOrigin origin) => throw new NotSupportedException();

        public override void SetLength(long value) => throw new NotSupportedException();
    }
}
