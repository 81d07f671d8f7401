-- What happens at its time, whoever is signed in. An area joins with a function of its own that is found by its name:
-- `private.timed_work_of_permits(organization)` is called every minute, and `private.daily_work_of_assets(organization)`
-- once as each organisation's day begins. Both must judge by the clock what is due, because a call may come a month late,
-- and do nothing twice. One that does several things, each by itself, answers what failed of them.

-- The last day on which an area's daily work was done for an organisation.
create table private.daily_work (
  organization_id uuid references organizations on delete cascade,
  work text,
  day date not null,
  primary key (organization_id, work)
);
alter table private.daily_work enable row level security;

-- Answers what failed, and writes it to the log. Daily work that failed is tried again.
--
-- Each piece is a transaction of its own: a hosted project cancels the call after 2 minutes, and what was done by then stays.
-- Their order is another one each time, or what comes after a slow piece would never have its turn. Only the project itself
-- calls this, since a procedure that commits can have neither its owner's rights nor a search path of its own.
create procedure private.do_timed_work(inout failures text[] default '{}')
language plpgsql as $$
declare
  v_work text;
  v_organization uuid;
  v_is_daily boolean;
  v_daily_until timestamptz;
  v_failure text;
begin
  for v_work, v_organization, v_is_daily in
    select due.work, id, is_daily
    from public.organizations cross join lateral (
      select area::text as work, false as is_daily from private.areas_that('timed_work') area
      union all
      select area::text, true from private.areas_that('daily_work') area
    ) due
    where not exists (
      select from private.daily_work done
      where is_daily and organization_id = id and done.work = due.work and day >= private.today(id)
    )
    order by is_daily, random()
  loop
    -- `npm start` answers nobody meanwhile, so daily work stops after some seconds. The next minutes do the rest.
    if v_is_daily then
      v_daily_until := coalesce(v_daily_until, clock_timestamp() + interval '5 seconds');
      exit when clock_timestamp() > v_daily_until;
    end if;
    begin
      -- On a large company's first day thousands of dates are due. Each minute reminds of some, so that nobody waits for all.
      perform set_config('reminders.left', '500', true);
      execute format('select %s($1)', v_work) into v_failure using v_organization;
      if v_is_daily and current_setting('reminders.left') <> '0' then
        insert into private.daily_work values (v_organization, v_work, private.today(v_organization))
        on conflict (organization_id, work) do update set day = excluded.day;
      end if;
    exception when others then
      -- One area's failure in one organisation leaves the work of the others done.
      v_failure := sqlerrm;
    end;
    if v_failure <> '' then
      raise warning '% failed: %', v_work, v_failure;
      failures := failures || format('%s failed: %s', v_work, v_failure);
    end if;
    commit;
  end loop;
end
$$;

-- What leaves the system later. It is written in the transaction that causes it, so that nothing is sent of what was
-- undone, and stays until it has been sent.
create table private.outbox (
  id uuid primary key default gen_random_uuid(),
  -- How it is sent: each channel has its sender in the serverless function `send-messages`.
  channel text not null,
  message jsonb not null,
  attempts int not null default 0,
  -- None once it was tried for the last time.
  next_attempt_at timestamptz default now(),
  last_error text,
  created_at timestamptz not null default now()
);
create index on private.outbox (next_attempt_at);
alter table private.outbox enable row level security;

create function private.send_later(p_channel text, p_message jsonb) returns uuid
language sql security definer set search_path = public, pg_temp as $$
  insert into private.outbox (channel, message) values (p_channel, p_message) returning id
$$;

-- Mails the same to each of these people who is still active. `p_page`, such as '/observations', is added as a link.
create function private.mail_later(p_recipients uuid[], p_subject text, p_text text, p_page text default null)
returns void
language sql security definer set search_path = public, pg_temp as $$
  select private.send_later('MAIL', jsonb_build_object(
    'organization', organization_id, 'to', email, 'subject', p_subject, 'text', p_text, 'page', p_page
  ))
  from users where id = any (p_recipients) and status = 'active'
$$;

-- What is to be sent now. Nobody else is given the same until its next attempt: after 1, 5, 25, 125 and 625 minutes. A mail may
-- leave days late, to somebody who works for two organisations: `origin` says when and where it was written.
create function take_norva_site_safety_messages() returns json
language sql security definer set search_path = public, pg_temp as $$
  with due as (
    select id from private.outbox where next_attempt_at <= now()
    order by next_attempt_at limit 50 for update skip locked
  ), taken as (
    update private.outbox message
    set attempts = attempts + 1,
      next_attempt_at = case when attempts < 5 then now() + interval '1 minute' * 5 ^ attempts end
    from due where message.id = due.id
    returning message.id, channel, message.message, (
      select to_char(message.created_at at time zone private.time_zone(id), 'DD/MM/YYYY, HH24:MI') || e'\n' || name
      from organizations where id::text = message.message ->> 'organization'
    ) as origin
  )
  select coalesce(json_agg(taken), '[]') from taken
$$;

-- Forgets what was sent, and notes why something was not.
create function settle_norva_site_safety_message(p_id uuid, p_error text) returns void
language sql security definer set search_path = public, pg_temp as $$
  delete from private.outbox where id = p_id and p_error is null;
  update private.outbox set last_error = p_error where id = p_id;
$$;

grant execute on function take_norva_site_safety_messages, settle_norva_site_safety_message to service_role;

-- What could not be sent names people. It is kept for as long as somebody may look for the reason.
create function private.daily_work_of_outbox(p_organization uuid) returns void
language sql security definer set search_path = public, pg_temp as $$
  delete from private.outbox
  where message ->> 'organization' = p_organization::text and next_attempt_at is null
    and created_at < now() - interval '30 days'
$$;

-- A hosted project does both every minute by itself; `local/timer.ts` does so elsewhere.
do $$
begin
  if exists (select from pg_available_extensions where name = 'pg_cron') then
    create extension if not exists pg_cron;
    create extension if not exists pg_net;
    -- Where a piece fails, the minute counts as failed, with the reason.
    perform cron.schedule('timed work', '* * * * *', $call$
      do $work$
      declare
        failures text[];
      begin
        call private.do_timed_work(failures);
        if failures <> '{}' then
          raise exception '%', array_to_string(failures, e'\n');
        end if;
      end
      $work$
    $call$);
    -- It notes each call of each minute: half a gigabyte in a year.
    perform cron.schedule('forget timed work', '30 1 * * *', $call$
      delete from cron.job_run_details
      where start_time < now() - case status when 'failed' then interval '40 days' else interval '1 day' end
    $call$);
  end if;
end
$$;

-- Has a serverless function called in every minute in which it has something to do.
create function private.call_each_minute(p_function text, p_condition text) returns void
language plpgsql set search_path = public, pg_temp as $$
begin
  if exists (select from pg_extension where extname = 'pg_cron') then
    perform cron.schedule(p_function, '* * * * *', format(
      $call$
        select net.http_post(decrypted_secret || '/functions/v1/%s')
        from vault.decrypted_secrets where name = 'project_url' and %s
      $call$,
      p_function, p_condition
    ));
  end if;
end
$$;
select private.call_each_minute('send-messages', $$
  exists (select from private.outbox where next_attempt_at <= now())
$$);
