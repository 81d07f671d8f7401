-- The database's clock runs in UTC, and an organisation's days begin with its country's.
create function private.time_zone(p_organization uuid) returns text
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (
    select coalesce((
      select time_zone from organization_settings join safety_country_profiles using (country_code)
      where organization_id = p_organization
    ), 'UTC')
  );
end
$$;

-- The date on an organisation's calendar. What is due, overdue or expired is judged by it, never by `current_date`.
-- A query asks `(select private.today(…))`: once, and not again for each row.
create function private.today(p_organization uuid) returns date
language plpgsql stable security definer set search_path = public, pg_temp as $$
begin
  return (now() at time zone private.time_zone(p_organization))::date;
end
$$;

-- How a certificate or a paper stands on this day: as it was decided, and otherwise by its expiry, of which people hear
-- 30 days ahead. Asked for thousands at once, it names no search path: only then does the database take it in.
create function private.validity(p_status text, p_expires_at date, p_today date) returns text
language sql immutable as $$
  select case
    when p_status <> 'ACTIVE' then p_status
    when p_expires_at < p_today then 'EXPIRED'
    when p_expires_at <= p_today + 30 then 'EXPIRING'
    else 'VALID'
  end
$$;

-- Not open to requests: how many records of each series an organisation has numbered.
create table private.number_series (
  organization_id uuid references organizations on delete cascade,
  series text,
  last_number int not null,
  primary key (organization_id, series)
);
alter table private.number_series enable row level security;

-- The next number of a series, such as 'PERMIT' or 'CHANGE 2030', from 1. Whoever asks next waits until this transaction
-- has ended, and gets the same number if it failed: nothing is given twice or left out.
create function private.next_number(p_organization uuid, p_series text) returns int
language sql security definer set search_path = public, pg_temp as $$
  insert into private.number_series as known (organization_id, series, last_number)
  values (p_organization, p_series, 1)
  on conflict (organization_id, series) do update set last_number = known.last_number + 1
  returning last_number
$$;

-- A number with at least so many digits, as it stands in a record's: 00042.
create function private.padded(p_number int, p_digits int) returns text
language sql immutable set search_path = public, pg_temp as $$
  select lpad(p_number::text, greatest(length(p_number::text), p_digits), '0')
$$;
