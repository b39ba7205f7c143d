import {
  closestCenter,
  type CollisionDetection,
  DndContext,
  DragOverlay,
  MouseSensor,
  TouchSensor,
  useSensor,
  useSensors,
} from '@dnd-kit/core';
import { SortableContext } from '@dnd-kit/sortable';
import { type ComponentProps, useMemo } from 'react';
import type { ListedTask } from '#core/store/state.ts';
import { isNear } from '#ui/lists/isNear.ts';
import { KeySensor } from '#ui/lists/KeySensor.ts';
import { useSorting } from '#ui/lists/useSorting.ts';
import { TaskList } from '../list/TaskList.tsx';
import { SortableRow } from './SortableRow.tsx';
import { stepToRow } from './stepToRow.ts';

interface SortableTaskListProps extends Omit<ComponentProps<typeof TaskList>, 'tasks' | 'wrapRow'> {
  /** Keep the same list while nothing changes. */
  readonly tasks: readonly ListedTask[];
  /** Moves a task to the place of another one. Without it nothing can be moved for the moment. */
  readonly onReorder?: ((from: number, to: number) => void) | undefined;
}

const LIST = 'backlog-reorder';

/** Tasks that people put in order: by a handle at the start of each row, with the pointer or with the arrow keys. */
export function SortableTaskList({ tasks, onReorder, ...list }: SortableTaskListProps) {
  const ids = useMemo(() => tasks.map(({ id }) => id), [tasks]);
  const titleOf = (id: string) => tasks.find((task) => task.id === id)?.title ?? '';
  const { inHand, context } = useSorting({ ids, nameOf: titleOf, onMove: onReorder });
  const sensors = useSensors(
    useSensor(MouseSensor, { activationConstraint: { distance: 4 } }),
    useSensor(TouchSensor, { activationConstraint: { delay: 200, tolerance: 8 } }),
    useSensor(KeySensor, { coordinateGetter: stepToRow, scrollBehavior: 'auto' }),
  );
  return (
    <DndContext
      {...context}
      id={LIST}
      sensors={sensors}
      collisionDetection={findRow}
      autoScroll={{ threshold: { x: 0, y: 0.25 } }}
    >
      <SortableContext id={LIST} items={ids} strategy={inPlace}>
        <TaskList {...list} tasks={tasks} wrapRow={onReorder ? withHandle : withoutHandle} />
      </SortableContext>
      <DragOverlay dropAnimation={null}>
        {inHand && (
          <div className="tlm-row w-100 max-w-full rotate-[1.5deg] cursor-grabbing bg-raised shadow-pop">
            <span className="truncate text-14 font-semibold">{titleOf(inHand)}</span>
          </div>
        )}
      </DragOverlay>
    </DndContext>
  );
}

type WrapRow = ComponentProps<typeof TaskList>['wrapRow'];
const withHandle: WrapRow = (task, row) => <SortableRow task={task}>{row}</SortableRow>;
const withoutHandle: WrapRow = (task, row) => (
  <SortableRow task={task} isFixed>
    {row}
  </SortableRow>
);

/** The rows stay where they are: a bar shows the place. */
const inPlace = () => null;

/** The row at the height of the pointer, where it stands now: rows come and go while the list scrolls. */
const findRow: CollisionDetection = (now) => {
  const { pointerCoordinates, collisionRect, droppableContainers } = now;
  const height = pointerCoordinates?.y ?? collisionRect.top + collisionRect.height / 2;
  const droppableRects = new Map(
    droppableContainers.flatMap(({ id, node }) =>
      node.current ? [[id, node.current.getBoundingClientRect()] as const] : [],
    ),
  );
  if (pointerCoordinates && !isNear(pointerCoordinates, droppableRects.values())) return [];
  return closestCenter({
    ...now,
    droppableRects,
    collisionRect: { ...collisionRect, top: height, bottom: height, height: 0 },
  });
};
