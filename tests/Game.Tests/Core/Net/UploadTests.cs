/*
 * Uploads a file through FileUploadHandler to a listener on this machine and compares the result
 * with the server's answer. The test starts the listener and the Serve loop before the upload, and
 * stops the listener afterwards to end the loop.
 */
using System.Net;

namespace Hedgerow.Tests;

public sealed class UploadTests : IDisposable
{
    readonly LocalListener server = new();
    readonly string file = Path.GetTempFileName();

    public void Dispose()
    {
        server.Dispose();
        File.Delete(file);
    }

    [Theory]
    [InlineData(201, "secret", true)]
    [InlineData(201, "wrong", false)]
    [InlineData(507, "secret", false)]
    public async Task A_file_is_uploaded_with_the_user_s_password(int status, string password, bool isAccepted)
    {
        File.WriteAllText(file, new string('x', 5000));
        // The listener itself turns away requests without Basic credentials, so Serve sees only
        // calls that carry a name and a password, right or wrong.
        server.Http.AuthenticationSchemes = AuthenticationSchemes.Basic;
        server.Http.Start();
        int length = 0;
        Task serving = Serve();
        Assert.Equal(isAccepted, await FileUploadHandler.UploadFile($"http://{server.Address}logs", "a log.txt", file, "Clover", password));
        // Stopping makes the pending GetContextAsync throw, which ends the loop. Awaiting it then
        // brings up other errors from Serve.
        server.Http.Stop();
        await serving;
        Assert.Equal(5000, length);

        async Task Serve()
        {
            try
            {
                while (true)
                {
                    HttpListenerContext call = await server.Http.GetContextAsync();
                    using var body = new StreamReader(call.Request.InputStream);
                    // Read before the answer is chosen, so the length is 5000 even for a refused
                    // password.
                    length = (await body.ReadToEndAsync()).Length;
                    bool isExpected = call.Request is { HttpMethod: "PUT", RawUrl: "/logs/a%20log.txt", ContentType: "application/octet-stream" }
                        && call.User?.Identity is HttpListenerBasicIdentity { Name: "Clover", Password: "secret" };
                    call.Response.StatusCode = isExpected ? status : 403;
                    call.Response.Close();
                }
            }
            catch (Exception error) when (error is HttpListenerException or ObjectDisposedException)
            {
                // The test is over.
            }
        }
    }
}
