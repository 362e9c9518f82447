using System.Net;

namespace GameServer;

/// <summary>Takes the reports of how far a start or a purchase has come, and keeps none.</summary>
static class StepLog
{
    [WebRoute("POST", "users/step")]
    static WebAnswer Take(WebCall web) => WebAnswer.Empty(HttpStatusCode.OK);
}
