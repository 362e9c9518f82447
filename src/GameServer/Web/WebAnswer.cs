/*
 * Holds an answer's bytes with their content type and status. Json goes through Text, so both are
 * UTF-8 with status OK; Empty takes its status from the caller.
 */
using System.Net;
using System.Text;

namespace GameServer;

/// <summary>The answer of a web route.</summary>
sealed record WebAnswer(byte[] Body, string ContentType, HttpStatusCode Status = HttpStatusCode.OK)
{
    public static WebAnswer Json(JsonNode body) => Text(body.ToJsonString(), "application/json");

    public static WebAnswer Text(string body, string contentType = "text/plain") =>
        new(Encoding.UTF8.GetBytes(body), contentType);

    public static WebAnswer Empty(HttpStatusCode status) => new([], "text/plain", status);
}
