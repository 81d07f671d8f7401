// Only tests use this.
import { Suspense } from 'react'
import { MemoryRouter, Route, Routes, useLocation } from 'react-router'
import { showTo } from '@/testing/showTo'
import { SelectActivityPage } from './SelectActivityPage'
import { TaskDetailPage } from './TaskDetailPage'
import { TasksListPage } from './TasksListPage'

/**
 * Catches every path that is not one of the three task routes, so that a test can tell where a
 * page has led. `/tasks/new` and `/tasks/t1` do not end here, since they have routes of their own.
 */
function Elsewhere() {
  // Prints the path alone: a query or a navigation state does not appear in the text.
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
