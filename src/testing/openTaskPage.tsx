import { Suspense } from 'react'
import { MemoryRouter, Route, Routes, useLocation } from 'react-router'
import { showTo } from './showTo'
import { SelectActivityPage } from '@/tasks/SelectActivityPage'
import { TaskDetailPage } from '@/tasks/TaskDetailPage'
import { TasksListPage } from '@/tasks/TasksListPage'

function Elsewhere() {
  return <p>{`opened ${useLocation().pathname}`}</p>
}

/** Opens one of the task pages before a backend that answers `answers`. */
export const openTaskPage = (pathname: string, answers: Record<string, unknown>, state?: object) =>
  showTo(
    { role: 'supervisor' },
    <MemoryRouter initialEntries={[{ pathname, state }]}>
      <Suspense>
        <Routes>
          <Route path="/tasks" element={<TasksListPage />} />
          <Route path="/tasks/new" element={<SelectActivityPage />} />
          <Route path="/tasks/:taskId" element={<TaskDetailPage />} />
          <Route path="*" element={<Elsewhere />} />
        </Routes>
      </Suspense>
    </MemoryRouter>,
    answers,
  )
