-- What people asked the assistant and what it said. Nobody else reads it.
create table safety_assistant_conversations (
  id uuid primary key,
  organization_id uuid not null references organizations,
  user_id uuid not null references users,
  title text not null,
  -- As the panel shows them.
  messages jsonb not null,
  updated_at timestamptz not null default now()
);
create index on safety_assistant_conversations (user_id, updated_at desc);
create index on safety_assistant_conversations (organization_id);
alter table safety_assistant_conversations enable row level security;
create policy "people keep their own conversations" on safety_assistant_conversations to authenticated
  using (user_id = (select id from private.find_member()))
  with check ((user_id, organization_id) = (select id, organization_id from private.find_member()));
grant select, insert, update, delete on safety_assistant_conversations to authenticated;
