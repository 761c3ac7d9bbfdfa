/*
 * Checks how TaskBuilder runs jobs that claim resources: jobs sharing a Room must not overlap,
 * must keep their place in the queue of each room and must free their rooms even when they fail.
 * Most tests hold a room with a TaskCompletionSource or let many threads compete for it, then look
 * at counters or at the order of the jobs. The others follow a failure to where it ends: the
 * caller, the filter, the task or the crash handler.
 */
using MorvelCore.Task;
using MorvelUtils.Log;
using PoolTask = System.Threading.Tasks.Task;

namespace MorvelCore.Tests.ServerRuntime;

public class SerializedTaskTests
{
    private static readonly TimeSpan Limit = TimeSpan.FromSeconds(90);

    // The one kind of failure that does not end the process.
    private static IOException LostPeer() => new IOException(
        "A connection attempt failed because the connected party did not properly respond after a period of time");

    private static void Fail() => throw LostPeer();

    private sealed class Room : SerializableResource
    {
        /// <summary>
        /// Jobs inside at this moment; anything but 1 right after entering is an overlap.
        /// </summary>
        public int Inside;
        public int Visits;
    }

    [Fact]
    public async PoolTask Jobs_that_share_rooms_never_overlap_and_none_is_lost()
    {
        var rooms = Enumerable.Range(0, 5).Select(_ => new Room()).ToArray();
        const int Builders = 16, JobsEach = 2000;
        var overlaps = 0;
        var wanted = new int[rooms.Length];
        // Starts at 16 * 2000 = 32000 and is counted down by each job as it leaves.
        using var left = new CountdownEvent(Builders * JobsEach);

        await PoolTask.WhenAll(Enumerable.Range(0, Builders).Select(builder => PoolTask.Run(() =>
        {
            // Seeded with the number of the builder, so the choice of rooms is the same in every
            // run; only the timing differs.
            var random = new Random(builder);
            for (var job = 0; job < JobsEach; job++)
            {
                var taken = random.GetItems(rooms, random.Next(1, 4)); // the same room may come twice
                // Enter counts a room once per job, and so must this: rooms 2, 2 and 4 add one to
                // wanted[2] and one to wanted[4]. The builders share the array, hence the atomic
                // increment.
                foreach (var room in taken.Distinct())
                    Interlocked.Increment(ref wanted[Array.IndexOf(rooms, room)]);

                // Every fourth job gives up its thread between Enter and Leave, so the rooms must
                // stay claimed across an await.
                if (job % 4 == 0)
                    TaskBuilder.BuildSerialized(taken, async () => { Enter(taken); await PoolTask.Yield(); Leave(taken); });
                else
                    TaskBuilder.BuildSerialized(taken, () => { Enter(taken); Leave(taken); });
            }
        })));

        // WhenAll covers just the handing over; queued jobs may still be running after it.
        Assert.True(left.Wait(Limit), $"{left.CurrentCount} jobs never ran");
        Assert.Equal(0, overlaps);
        Assert.Equal(wanted, rooms.Select(room => room.Visits));

        void Enter(Room[] taken)
        {
            foreach (var room in taken.Distinct())
            {
                if (Interlocked.Increment(ref room.Inside) != 1)
                    Interlocked.Increment(ref overlaps);
                room.Visits++; // deliberately not atomic: an overlap loses counts
            }
        }

        void Leave(Room[] taken)
        {
            foreach (var room in taken.Distinct())
                Interlocked.Decrement(ref room.Inside);
            // Signals last, so that at zero all rooms have been left and their counts can be read.
            left.Signal();
        }
    }

    [Fact]
    public async PoolTask A_job_over_two_rooms_holds_its_place_in_both_queues_while_it_waits()
    {
        var (a, b) = (new Room(), new Room());
        var order = new List<string>();
        var gate = new TaskCompletionSource();
        var done = new TaskCompletionSource();

        // Keeps room a busy until the gate opens. The second job has to wait for a, and the third
        // must not slip past it although b is free.
        TaskBuilder.With(a).Build(() => gate.Task);
        TaskBuilder.With(b, a).Build(() => order.Add("both"));
        TaskBuilder.With(b).Build(() => { order.Add("b"); done.SetResult(); });
        Assert.Empty(order); // b is idle, but claimed

        gate.SetResult();
        await done.Task.WaitAsync(Limit);
        Assert.Equal(["both", "b"], order);
    }

    [Fact]
    public async PoolTask An_idle_resource_runs_the_job_at_once_and_a_failed_job_lets_the_next_one_in()
    {
        var room = new Room();
        var ranOn = 0;
        // No await on purpose: on an idle room the job runs on the calling thread before the call
        // returns.
        TaskBuilder.BuildSerialized([room], () => { ranOn = Environment.CurrentManagedThreadId; });
        Assert.Equal(Environment.CurrentManagedThreadId, ranOn);

        // A job that throws at once throws at its caller; one that returns a failed task goes to
        // the filter. The job below runs only if both gave the room back.
        Assert.Throws<IOException>(() => { TaskBuilder.BuildSerialized([room], Fail); });
        TaskBuilder.BuildSerialized([room], () => PoolTask.FromException(LostPeer()), exceptionFilter: _ => true);

        var next = new TaskCompletionSource();
        TaskBuilder.BuildSerialized([room], next.SetResult);
        await next.Task.WaitAsync(Limit);
    }

    [Fact]
    public async PoolTask A_filter_deals_with_a_failure_and_without_one_the_task_fails()
    {
        Exception? seen = null;
        // By answering true the filter settles the failure, and the task that is awaited ends
        // normally.
        var guarded = TaskBuilder.Guard(error => { seen = error; return true; });

        await guarded.Build(() => throw new FormatException());
        Assert.IsType<FormatException>(seen);
        // The same for a job that fails through its task and starts after a delay.
        await guarded.BuildDelayed(() => PoolTask.FromException(new TimeoutException()), 1);
        Assert.IsType<TimeoutException>(seen);

        await Assert.ThrowsAsync<IOException>(() => TaskBuilder.Build(Fail));
        await Assert.ThrowsAsync<IOException>(() => TaskBuilder.With(new Room()).Build(Fail, 0));
    }

    [Fact]
    public void A_job_that_had_to_wait_fails_to_the_crash_handler_whatever_its_filter_says()
    {
        using var log = LogCapture.Start();
        var room = new Room();
        var gate = new TaskCompletionSource();
        var asked = 0;
        // Always answers true and counts how often it was asked.
        bool DealWith(Exception error) => ++asked > 0;

        // The room is idle, so the job fails at once: the filter is asked and nothing is logged.
        TaskBuilder.With(room).Guard(DealWith).Build(Fail);
        Assert.Equal((1, 0), (asked, log.Lines.Count));

        // Holds the room, so the next job has to queue.
        TaskBuilder.BuildSerialized([room], () => gate.Task);
        TaskBuilder.With(room).Guard(DealWith).Build(Fail);
        gate.SetResult();

        // The queued job may run on another thread once the gate opens, so the log is polled.
        Assert.True(SpinWait.SpinUntil(() => log.Lines.Count > 0, Limit));
        Assert.Contains("Known UnobservedTaskException : ", log.Lines.First().Line);
        // Still 1 from the first job: the filter was not asked about the queued one.
        Assert.Equal(1, asked);
    }

    [Fact]
    public async PoolTask A_delay_of_64_bits_keeps_its_low_32()
    {
        var ran = new TaskCompletionSource();
        // (1L << 32) + 1 is 4294967297, whose low 32 bits are 1, so the job starts almost at once
        // instead of running into the limit.
        await TaskBuilder.With(new Room()).Build(ran.SetResult, (1L << 32) + 1).WaitAsync(Limit);
        Assert.True(ran.Task.IsCompleted);
    }
}
