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
create policy "people read their own conversations" on safety_assistant_conversations for select to authenticated
  using (user_id = (select id from private.find_member()));
grant select on safety_assistant_conversations to authenticated;

-- Keeps a conversation as it is now. Its browser chose the id, so that a save that is repeated makes no second one.
create function save_norva_site_safety_conversation(p_id text, p_title text, p_messages jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  insert into safety_assistant_conversations (id, organization_id, user_id, title, messages)
  values (p_id::uuid, me.organization_id, me.id, coalesce(left(private.typed(p_title), 120), '…'), p_messages)
  on conflict (id) do update set title = excluded.title, messages = excluded.messages, updated_at = now()
  where safety_assistant_conversations.user_id = me.id;
  if not found then
    raise exception 'CONVERSATION NOT FOUND';
  end if;
  return json_build_object('success', true);
exception when data_exception or not_null_violation then
  raise exception 'INVALID DATA';
end
$$;

create function delete_norva_site_safety_conversation(p_id uuid) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.any_member();
begin
  delete from safety_assistant_conversations where id = p_id and user_id = me.id;
  return json_build_object('success', true);
end
$$;

grant execute on function save_norva_site_safety_conversation, delete_norva_site_safety_conversation to authenticated;
