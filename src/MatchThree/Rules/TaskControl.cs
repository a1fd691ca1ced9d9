namespace MatchThree;

/// <summary>A change to the state of a cell, to be applied after a delay in seconds.</summary>
public struct ChangeStateTask(float delay, int column, int row, ChessBoardStateEnum stateType, bool decrease)
{
    public float delay = delay;
    public int column = column;
    public int row = row;
    public ChessBoardStateEnum stateType = stateType;
    public bool decrease = decrease;
}

/// <summary>Changes cell states after a delay. The turn doesn't end until all changes have been applied.</summary>
public sealed class TaskControl(MatchDataPool level) : BaseControl
{
    public readonly MatchDataPool level = level;
    public readonly List<ChangeStateTask> changeStateTaskList = [];

    public void addTaskChangeState(float delay, int column, int row, ChessBoardStateEnum stateType, bool decrease) =>
        changeStateTaskList.Add(new ChangeStateTask(delay, column, row, stateType, decrease));

    public override void update(float dt)
    {
        for (int i = 0; i < changeStateTaskList.Count;)
        {
            ChangeStateTask task = changeStateTaskList[i];
            task.delay -= dt;
            if (task.delay > 0)
            {
                changeStateTaskList[i++] = task;
                continue;
            }

            if (task.decrease) level.decreaseStateAtColumnRow(task.column, task.row, task.stateType, 1);
            else level.increaseStateAtColumnRow(task.column, task.row, task.stateType, 1);
            changeStateTaskList.RemoveAt(i);
        }
    }

    public override bool handleComplete() => changeStateTaskList.Count == 0;
}
