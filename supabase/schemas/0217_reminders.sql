-- What people are reminded of, each once. Areas remind in their timed work, which may come late: what is true now is
-- sent, and what was missed on the way is not.

create table private.reminders (
  -- The record, or the part of it that is due.
  subject_id uuid,
  notice text,
  due timestamptz,
  primary key (subject_id, notice, due)
);
alter table private.reminders enable row level security;

-- Reminds people of a record that something is due at this moment, unless they were. Another moment is another reminder.
-- Whatever is wrong with one record, people are reminded of the others.
-- `p_part` is what is due when a record has several such things: a worker's credential, an asset's certificate. Answers
-- whether it did so.
create function private.remind(
  p_recipients uuid[],
  p_notice text,
  p_type text,
  p_id uuid,
  p_due timestamptz,
  p_data jsonb default '{}',
  p_part uuid default null
) returns boolean
language plpgsql security definer set search_path = public, pg_temp as $$
begin
  -- Whoever becomes responsible for it later is still to be reminded.
  if not exists (select from users where id = any (p_recipients) and status = 'active') then
    return false;
  end if;
  insert into private.reminders (subject_id, notice, due)
  values (coalesce(p_part, p_id), concat_ws(' ', p_notice, p_data ->> 'noticeType'), p_due)
  on conflict do nothing;
  if not found then
    return false;
  end if;
  -- Whoever answers for it in two ways is reminded once.
  perform private.notify_of_record(recipient, p_notice, p_type, p_id, p_data)
  from (select distinct unnest(p_recipients) as recipient) reminded;
  return true;
exception when others then
  raise warning 'reminder % of % failed: %', p_notice, p_id, sqlerrm;
  return false;
end
$$;

-- Reminds people of a date: before it by the latest of `p_before` that is true, after it by `p_late`. The days before
-- are named as the notification's texts are: 'D30' to 'D1', 'DUE_TOMORROW', 'DUE_TODAY'. Each takes the place of the one
-- before it.
create function private.remind_of_date(
  p_recipients uuid[],
  p_soon text,
  p_late text,
  p_type text,
  p_id uuid,
  p_due date,
  p_before text[] default '{D30, D14, D7, D1, DUE_TODAY}',
  p_data jsonb default '{}',
  p_part uuid default null
) returns void
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  v_days int;
  v_data jsonb := jsonb_build_object('dueDate', p_due) || p_data;
  v_before text;
  v_reminded boolean;
  -- None where nobody counts them.
  v_left int := nullif(current_setting('reminders.left', true), '');
begin
  if v_left = 0 then
    return;
  end if;
  v_days := p_due - (select private.today(organization_id) from users where id = any (p_recipients) limit 1);
  if v_days < 0 then
    v_reminded := private.remind(p_recipients, p_late, p_type, p_id, p_due, v_data, p_part);
  end if;
  select notice into v_before
  from unnest(p_before) notice
  cross join lateral (select case notice
    when 'DUE_TODAY' then 0
    when 'DUE_TOMORROW' then 1
    else substr(notice, 2)::int
  end as days) begins
  where v_days between 0 and days
  order by days limit 1;
  if found then
    v_reminded := private.remind(
      p_recipients, p_soon, p_type, p_id, p_due, v_data || jsonb_build_object('noticeType', v_before), p_part
    );
  end if;
  if v_reminded then
    perform private.settle_notices(p_soon, p_id, now(), v_data - 'assetStatus');
    perform set_config('reminders.left', (v_left - 1)::text, true);
  end if;
exception when others then
  raise warning 'reminder % of % failed: %', p_soon, p_id, sqlerrm;
end
$$;

-- Whether somebody whom a record names can still do what it waits for.
create function private.can_act(p_person uuid, p_roles text[] default '{owner, admin, employee, supervisor}')
returns boolean
language sql stable as $$
  select exists (select from private.people where id = p_person and status = 'active' and role = any (p_roles))
$$;

-- The active members who hold one of these roles: whom a reminder or an alert goes to. A safety officer is told what
-- supervisors are, whatever their role lets them do about it.
create function private.people_with_role(p_organization uuid, p_roles text[]) returns uuid[]
language sql stable security definer set search_path = public, pg_temp as $$
  select coalesce(array_agg(id), '{}') from private.people
  where organization_id = p_organization and status = 'active' and (
    role = any (p_roles)
    or 'supervisor' = any (p_roles)
      and exists (select from users where users.id = people.id and job_function = 'SAFETY_OFFICER')
  )
$$;

-- Whom to remind of what waits for somebody: themselves, or those who run the organisation once they have left or may no
-- longer do it.
create function private.who_acts(
  p_organization uuid, p_person uuid, p_roles text[] default '{owner, admin, employee, supervisor}'
) returns uuid[]
language sql stable as $$
  select case when private.can_act(p_person, p_roles) then array[p_person]
    else private.people_with_role(p_organization, '{owner, admin}') end
$$;

-- Tells owner and admins whom no mail has reached since yesterday, and why: at night an alarm reaches people by mail only. Where
-- the organisation lets no mails leave, nobody waits for one.
create function private.daily_work_of_mails(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.notify(person, 'PERSON_NOT_MAILED', told, jsonb_build_object('subject', told))
  from (
    select concat_ws(' · ', string_agg(distinct last_error, ' · '), string_agg(distinct message ->> 'to', ', ')) as told
    from private.outbox
    where channel = 'MAIL' and message ->> 'organization' = p_organization::text
      and created_at between now() - interval '24 hours 10 minutes' and now() - interval '10 minutes'
  ) unsent
  cross join unnest(private.people_with_role(p_organization, '{owner, admin}')) person
  where told <> '' and private.transfer_decision(p_organization, 'EMAIL:PROVIDER', 'CONTACT') in ('ALLOW', 'WARNING')
$$;
