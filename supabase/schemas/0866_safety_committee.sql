-- The safety committee: who belongs to it, and what it decided.
create table safety_committee_members (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  person_name text not null constraint "THE MEMBER'S NAME IS REQUIRED" check (person_name <> ''),
  -- Who among the organisation's accounts it is.
  user_id uuid references users,
  committee_role text not null default 'MEMBER' constraint "INVALID COMMITTEE ROLE" check (
    committee_role in ('CHAIR', 'SECRETARY', 'MEMBER', 'SAFETY_OFFICER', 'WORKER_REPRESENTATIVE')
  ),
  qualification text,
  appointed_at date,
  active boolean not null default true,
  created_at timestamptz not null default now()
);
create index on safety_committee_members (organization_id);
create index on safety_committee_members (user_id);
alter table safety_committee_members enable row level security;

create table safety_committee_meetings (
  id uuid primary key default gen_random_uuid(),
  organization_id uuid not null references organizations,
  held_at date not null,
  attendees text[] not null default '{}',
  agenda text,
  minutes text not null constraint "THE MINUTES ARE REQUIRED" check (minutes <> ''),
  decisions text,
  next_meeting_at date,
  created_by uuid not null references users default (private.find_member()).id,
  created_at timestamptz not null default now()
);
create index on safety_committee_meetings (organization_id, held_at desc);
create index on safety_committee_meetings (created_by);
alter table safety_committee_meetings enable row level security;

insert into private.record_kinds (key, records, name_column, readers) values (
  'COMMITTEE_MEETING', 'safety_committee_meetings', 'held_at', '{admin, employee, supervisor, reviewer, viewer}'
);

create function get_norva_site_safety_committee() returns json
language plpgsql stable security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member();
begin
  return json_build_object(
    'members', (
      select coalesce(json_agg(json_build_object(
        'id', member.id, 'personName', person_name, 'committeeRole', committee_role, 'qualification', qualification,
        'appointedAt', appointed_at, 'active', active and not has_left, 'hasLeft', has_left
      ) order by active and not has_left desc, array_position(
        '{CHAIR, SECRETARY, SAFETY_OFFICER, WORKER_REPRESENTATIVE, MEMBER}', committee_role
      ), lower(person_name), member.id), '[]')
      from safety_committee_members member left join users account on account.id = user_id
      cross join lateral (select coalesce(account.status = 'suspended', false) as has_left) state
      where member.organization_id = me.organization_id
    ),
    'meetings', (
      select coalesce(json_agg(json_build_object(
        'id', id, 'heldAt', held_at, 'attendees', attendees, 'agenda', agenda, 'minutes', minutes,
        'decisions', decisions, 'nextMeetingAt', next_meeting_at
      ) order by held_at desc, created_at desc), '[]')
      from safety_committee_meetings where organization_id = me.organization_id
    )
  );
end
$$;

-- Adds a member, who is called as the chosen account is when no name was typed, or changes the given fields of one.
create function save_norva_site_safety_committee_member(p_id uuid, p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.member_with_role(
    '{owner, admin}', 'ONLY THE OWNER OR AN ADMIN MAY MANAGE THE SAFETY COMMITTEE'
  );
  v_user private.people;
begin
  if p_id is not null and not exists (
    select from safety_committee_members where id = p_id and organization_id = me.organization_id
  ) then
    raise exception 'MEMBER NOT FOUND';
  elsif private.typed(p_fields ->> 'userId') is not null then
    select * into v_user from private.people
    where id = (p_fields ->> 'userId')::uuid and organization_id = me.organization_id;
    if not found then
      raise exception 'ASSIGNED USER NOT FOUND IN THIS ORGANIZATION';
    end if;
  end if;
  return json_build_object('memberId', private.save_row(
    me, 'safety_committee_members', p_id, p_fields || case
      when v_user.id is not null and private.typed(p_fields ->> 'personName') is null
        then jsonb_build_object('personName', v_user.name)
      else '{}'
    end,
    '{person_name, user_id, committee_role, qualification, appointed_at, active}'
  ));
end
$$;

create function record_norva_site_safety_committee_meeting(p_fields jsonb) returns json
language plpgsql security definer set search_path = public, pg_temp as $$
declare
  me private.member := private.supervisor();
begin
  if private.typed(p_fields ->> 'heldAt') is null then
    raise exception 'THE MEETING DATE IS REQUIRED';
  end if;
  return json_build_object('meetingId', private.save_row(
    me, 'safety_committee_meetings', null, p_fields,
    '{held_at, attendees, agenda, minutes, decisions, next_meeting_at}'
  ));
end
$$;

grant execute on function
  get_norva_site_safety_committee, save_norva_site_safety_committee_member, record_norva_site_safety_committee_meeting
to authenticated;
