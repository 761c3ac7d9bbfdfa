namespace MorvelCore.Timer;

/// <summary>Where posted and reserved jobs run.</summary>
public interface ITimerStrategy
{
    void Post(Action job);

    void Reserve(int msec, Action job);

    void Post<T>(Action<T> job, T t);

    void Post<T1, T2>(Action<T1, T2> job, T1 t1, T2 t2);
}
