/*
 * Turns posted forms and plain web requests into answers, holding the changes in a database
 * transaction until it commits. A group of requests shares one transaction, and each runs under
 * its own savepoint: the form is read, the player found, the calls run through Features, the
 * players saved, and Write then builds the JSON. They share one player store, which is told to
 * forget after each request, so requests must be served one at a time.
 */
using System.Globalization;
using System.Net;
using System.Text;
using GameServer.Wire;
using Microsoft.Data.Sqlite;

namespace GameServer;

/// <summary>Answers requests one after the other. All calls of a request take effect, or none.</summary>
sealed class Desk(Storage storage, Tables tables, string[] keys, ServerOptions options)
{
    const string Batch = "batch";

    readonly PlayerStore _players = new(storage.Database);
    readonly Repeats _repeats = new(storage.Database);

    /// <summary>
    /// Two reads may give different times, so it is read once and passed down; all requests of a
    /// group then share one moment.
    /// </summary>
    long Now => storage.Database.Clock.Read(options.Clock);

    /// <summary>Whoever waits at the same time shares one write to the disk. Nobody is answered before it.</summary>
    public void Serve(IReadOnlyList<Request> requests)
    {
        var now = Now;
        List<JsonObject> answers;
        try
        {
            using var transaction = storage.Database.Begin();
            // The list is filled here, while the transaction is open; a lazy query would run the
            // requests only after the commit.
            answers = [.. requests.Select(request => Serve(request, transaction, now))];
            Commit(transaction);
        }
        catch (Exception fault)
        {
            // A failed commit undoes the whole group, so answers already made are dropped: if
            // three requests wait and the disk is full, all three get code 1006.
            options.LogError($"The players cannot be written: {fault}");
            _players.ForgetLooks();
            answers = [.. requests.Select(request => Error(CodeOf(fault), request.Path))];
        }
        foreach (var (request, data) in requests.Zip(answers))
            request.Answer = Encoding.UTF8.GetBytes(new JsonObject { ["_stm"] = now, ["data"] = data }.ToJsonString());
    }

    /// <summary>Answers a plain web request. Like a call, it takes effect whole or not at all.</summary>
    public WebAnswer Serve(Func<WebCall, WebAnswer> route, WebRequest request)
    {
        try
        {
            // The transaction holds this request alone, so it needs no savepoint: on an exception
            // it is disposed uncommitted, which rolls it back before the catch block runs.
            using var transaction = storage.Database.Begin();
            var answer = route(new WebCall(request, CallOf(new Entry(request.Path, request.Query), new Answer(), Now)));
            _players.Save();
            Commit(transaction);
            return answer;
        }
        catch (Exception error)
        {
            _players.ForgetLooks();
            Report(request.Path, error);
            return WebAnswer.Empty(error is Refusal ? HttpStatusCode.BadRequest : HttpStatusCode.InternalServerError);
        }
        finally
        {
            _players.Forget();
        }
    }

    /// <summary>A player as they are just now, for tools that hold the game against the server or prepare an account.</summary>
    public void Visit(long id, Action<Player> visit)
    {
        using var transaction = storage.Database.Begin();
        visit(Find(Records.Text(id), Now));
        _players.Save();
        Commit(transaction);
        _players.Forget();
    }

    void Commit(SqliteTransaction transaction)
    {
        storage.Commit(transaction, _players.HasMilestone);
        // Cleared only once the commit has returned; if that throws, the flag stays set for the
        // next one.
        _players.HasMilestone = false;
    }

    /// <summary>
    /// The savepoint confines a failure to one request: if the second of three is refused, its
    /// writes are rolled back while the first and third are still committed.
    /// </summary>
    JsonObject Serve(Request request, SqliteTransaction transaction, long now)
    {
        const string Start = "request";
        var api = request.Path;
        transaction.Save(Start);
        try
        {
            var entry = Entry.Read(request.Path, RequestForm.Read(request.Form, keys));
            api = entry.Api;
            return Answer(entry, request.Form, now);
        }
        catch (Exception error)
        {
            transaction.Rollback(Start);
            if (error is not Refusal) // those come before anything is written
                _players.ForgetLooks();
            Report(api, error);
            return Error(CodeOf(error), api);
        }
        finally
        {
            // Rolling back to a savepoint leaves it standing, so it is released after success and
            // failure alike.
            transaction.Release(Start);
            _players.Forget();
        }
    }

    /// <summary>
    /// A form that Repeats already knows runs no calls: its earlier answer is written again, with
    /// the records of the player as they are now.
    /// </summary>
    JsonObject Answer(Entry request, ReadOnlySpan<byte> form, long now)
    {
        var deviceId = request.Args.GetValueOrDefault("device_id", "");
        if (_repeats.Find(form) is { } earlier)
            return Write(earlier, now);

        var answer = new Answer();
        if (request.Args.GetValueOrDefault("user_id", "") is { Length: > 0 } id)
            answer.PlayerId = Find(id, now).Id;
        if (request.Api == Batch)
            RunAll(Entry.ReadBatch(request.Args.GetValueOrDefault("batch_list", "")), answer, now);
        else
            Run(request, answer, now);
        // Only a request for which Save returns true is kept; any other runs anew when it is sent
        // again.
        if (_players.Save())
            _repeats.Keep(deviceId, form, answer);
        return Write(answer, now);
    }

    /// <summary>
    /// Each entry must name the batch's player or none. Ids are compared as text, so for player 7
    /// an entry with "7" passes and one with "07" is refused.
    /// </summary>
    void RunAll(List<Entry> batch, Answer answer, long now)
    {
        Limits.Check(batch.Count, Limits.BatchEntries, "entries of the batch");
        if (
            batch.Any(entry =>
                entry.Args.TryGetValue("user_id", out var id)
                && id != answer.PlayerId.ToString(CultureInfo.InvariantCulture)
            )
        )
            throw new Refusal(ErrorCode.BadRequest, "the batch holds calls of another player");
        // Asked before the entries run, since they may change the player that it looks at.
        var isRepeat = _players.Find(answer.PlayerId) is { } player && Repeats.WasApplied(player, batch);
        foreach (var entry in batch)
            try
            {
                // Outside a repeat, a refusal ends the batch: if the third of five entries is
                // refused, the savepoint undoes the first two and the last two do not run.
                Run(entry, answer, now);
            }
            catch (Refusal) when (isRepeat)
            {
                // What was there the first time may be used up by now.
            }
        // The answer got lost: the entries ran only to tell again what it showed.
        if (isRepeat)
            _players.Forget();
    }

    /// <summary>
    /// Declared paths are keyed in lower case, and Api must match them exactly. A log call without
    /// a handler succeeds and adds nothing to the answer.
    /// </summary>
    void Run(Entry entry, Answer answer, long now)
    {
        options.Heard?.Invoke(entry);
        if (Features.Calls.TryGetValue(entry.Api, out var handle))
            handle(CallOf(entry, answer, now));
        else if (!Features.IsLog(entry.Api))
            throw new Refusal(ErrorCode.UnknownCall, $"the call {entry.Api} is not known here");
    }

    /// <summary>
    /// The player is looked up anew for each entry, so a login that sets the answer's player id
    /// lets later entries of its batch find that player. With none, a call fails only when it asks
    /// for Player.
    /// </summary>
    Call CallOf(Entry entry, Answer answer, long now) =>
        new(entry, _players.Find(answer.PlayerId), answer, tables, _players, options, storage.Database.Clock, now);

    /// <summary>A refusal is a player's matter; an unknown call and a fault are the developers'.</summary>
    void Report(string api, Exception error)
    {
        if (error is not Refusal refusal)
            options.LogError($"{api} failed: {error}");
        else if (refusal.Code == ErrorCode.UnknownCall)
            options.LogError($"{api} refused: {error.Message}");
        else
            options.Log($"{api} refused: {error.Message}");
    }

    JsonObject Write(Answer answer, long now)
    {
        var data = answer.Results;
        if (_players.Find(answer.PlayerId) is { } player)
        {
            Hearts.Recharge(player, tables, now);
            // These tables are renewed for the player first, because Envelope reads them at the
            // end.
            if (answer.Tables.Contains(EventCalendar.Table))
                tables.Calendar.RenewTable(player, now);
            if (answer.Tables.Contains(Lessons.Table))
                tables.Lessons.RenewTable(player);
            if (answer.Tables.Contains(Notices.Table))
                Notices.RenewTable(tables, player, now);
            var call = CallOf(new Entry("", []), answer, now);
            // A name that no feature writes throws here, after the calls have run, and so rolls
            // the whole request back.
            foreach (var name in answer.Records)
                if (Features.RecordOf(name)(call) is { } record)
                    data[name] = record;
            if (answer.StageSeason > 0)
                data["stage_set"] = ProgressRecords.Stages(
                    answer.StageSeason,
                    player.Seasons[answer.StageSeason],
                    answer.Stages
                );
            if (answer.Episodes.Count > 0)
                data["episode_set_set"] = ProgressRecords.Episodes(player, answer.Episodes);
        }
        if (answer.Tables.Count > 0)
            data["statics"] = tables.Envelope(answer.Tables);
        return data;
    }

    Player Find(string id, long now)
    {
        var player =
            (long.TryParse(id, CultureInfo.InvariantCulture, out var number) ? _players.Find(number) : null)
            ?? throw new Refusal(ErrorCode.UnknownPlayer, $"there is no player {id}");
        Hearts.Recharge(player, tables, now);
        return player;
    }

    /// <summary>
    /// A refusal brings its own code; a full disk becomes 1006, and any other exception 1004.
    /// </summary>
    static ErrorCode CodeOf(Exception error) =>
        error switch
        {
            Refusal refusal => refusal.Code,
            SqliteException { SqliteErrorCode: Database.Full } => ErrorCode.DiskFull,
            _ => ErrorCode.ServerFault,
        };

    /// <summary>Stands alone: a client applies whatever comes beside it.</summary>
    static JsonObject Error(ErrorCode code, string api) =>
        new()
        {
            ["error"] = new JsonObject
            {
                ["code"] = ((int)code).ToString(CultureInfo.InvariantCulture),
                ["msg"] = code.ToString(),
                ["data"] = "",
                ["api"] = api,
            },
        };
}
