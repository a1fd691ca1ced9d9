using System.Net;
using System.Net.Http.Headers;

namespace Hedgerow;

/// <summary>Uploads files, such as logs, to a file server.</summary>
public static class FileUploadHandler
{
    const int BlockSize = 1024;

    /// <summary>Uploads a file in the background. Returns whether the server has accepted it; errors are logged.</summary>
    /// <param name="fileAddress">The HTTP or HTTPS address of the folder for the file.</param>
    /// <param name="fileName">The name of the file there.</param>
    /// <param name="userName">The name to sign in with. It is only used together with a password.</param>
    public static async Task<bool> UploadFile(string fileAddress, string fileName, string localPath, string? userName = null, string? password = null)
    {
        string target = $"{fileAddress.TrimEnd('/')}/{Uri.EscapeDataString(fileName)}";
        LogUtil.Log($"Uploading {localPath} to {target}");
        bool hasCredentials = !string.IsNullOrEmpty(userName) && !string.IsNullOrEmpty(password);
        try
        {
            using var client = new System.Net.Http.HttpClient(new SocketsHttpHandler
            {
                Proxy = ExternalProxy.Instance, AllowAutoRedirect = false,
                PreAuthenticate = true, Credentials = hasCredentials ? new NetworkCredential(userName, password) : null,
            });
            client.DefaultRequestHeaders.ConnectionClose = true;
            using var body = new StreamContent(File.OpenRead(localPath), BlockSize)
            {
                Headers = { ContentType = new MediaTypeHeaderValue("application/octet-stream") },
            };
            using HttpResponseMessage response = await client.PutAsync(target, body).ConfigureAwait(false);
            string result = $"{(int)response.StatusCode} {await response.Content.ReadAsStringAsync().ConfigureAwait(false)}";
            if (response.IsSuccessStatusCode) LogUtil.Log($"The upload is complete: {result}");
            else LogUtil.LogError($"{target} has refused the upload: {result}");
            return response.IsSuccessStatusCode;
        }
        catch (Exception error)
        {
            LogUtil.LogError($"{localPath} can't be uploaded to {target}: {error.Message}");
            return false;
        }
    }
}
