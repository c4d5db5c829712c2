/*
 * Gives ZSecureHttpTransport a prepared HTTP answer through an in-memory handler and checks the
 * error and text that reach its callback. Ask sends one request and returns that pair, with a
 * missing error turned into an empty string.
 */
using System.Net;

namespace Vantorel.Tests;

[Collection("engine")]
public class HttpTransportTests
{
    readonly ProtocolCipher cipher = new(ProtocolCipher.NewKey());

    [Theory]
    [InlineData(200, "", "an answer")]
    [InlineData(503, "503_error_from_www_headers", null)]
    // A date or a length with these digits is no maintenance.
    [InlineData(404, "404 Not Found", null)]
    public void An_answer_from_the_web_is_judged_by_its_status(int status, string error, string? text)
    {
        // The body can be unpacked in all the cases, so a null text comes from the status alone.
        var packed = cipher.Encrypt(GZipHelper.Compress("an answer"u8.ToArray()))!;
        Assert.Equal((error, text), Ask("{}", (HttpStatusCode)status, packed));
    }

    [Fact]
    public void What_cannot_be_packed_or_unpacked_is_an_error_and_told_once()
    {
        Assert.Equal(("encrypt_failed", null), Ask("", HttpStatusCode.OK, []));
        // This body decrypts but does not decompress.
        Assert.Equal(("Response decription error!", null), Ask("{}", HttpStatusCode.OK, cipher.Encrypt("no gzip")!));
    }

    (string, string?) Ask(string body, HttpStatusCode status, byte[] answer)
    {
        var answers = new List<(string, string?)>();
        using var web = new HttpMessageInvoker(new Web(status, answer));
        new ZSecureHttpTransport(web, action => action(), cipher)
            .sendRest(new HttpRequest(new Uri("https://harbour/stats"), System.Text.Encoding.UTF8.GetBytes(body)),
                (error, text) => answers.Add((error ?? "", text)));
        // Fails on no callback as well as on a second one. The handler's task is already complete
        // and actions run in place, so nothing has to be awaited.
        return Assert.Single(answers);
    }

    sealed class Web(HttpStatusCode status, byte[] answer) : HttpMessageHandler
    {
        /// <summary>
        /// The header value 1503 contains the digits 503, so a search for them in the answer's text
        /// would mistake the 404 for maintenance.
        /// </summary>
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken) =>
            Task.FromResult(new HttpResponseMessage(status) { Content = new ByteArrayContent(answer) { Headers = { { "X-Length", "1503" } } } });
    }
}
