-- Zones of the quay and the plant with their work, and how the last two shifts were handed over.
insert into safety_zones (organization_id, name, zone_type, project_id, description, latitude, longitude, radius_m)
select organization_id, zone.name, zone_type, id, zone.description, latitude, longitude, radius_m
from (values
  ('NG-014', 'Quay wall, bays 4 to 8', 'WORK_AREA', 'Crane 2 swings over bay 7', 26.7351, 33.9402, 70),
  ('NG-014', 'ساحة التشوين', 'WORK_AREA', null, 26.7344, 33.9391, 50),
  ('NG-014', 'Cofferdam edge', 'EXCLUSION', 'Nobody without a life jacket', 26.7357, 33.9409, 30),
  ('NG-014', 'نقطة التجمع - البوابة 2', 'ASSEMBLY_POINT', null, 26.7339, 33.9398, 30),
  ('NG-017', 'وحدة الأمونيا 2', 'CONTROLLED', 'جهاز كشف الأمونيا إلزامي', null, null, null)
) zone (code, name, zone_type, description, latitude, longitude, radius_m)
join safety_projects using (code);

update safety_permits permit set zone_id = zone.id
from safety_zones zone
where permit.project_id = zone.project_id and private.is_live(status) and case zone_type
  when 'WORK_AREA' then area = 'Quay wall, bay 6' and zone.name like 'Quay%'
  when 'CONTROLLED' then starts_with(area, zone.name)
end;

do $$
declare
  v_night uuid;
  v_morning uuid;
  v_today constant date := private.today(md5('NILE-GATE')::uuid);
begin
  perform set_config('request.jwt.claims', json_build_object('sub', auth_user_id)::text, true)
  from users where email = 'supervisor@demo.example';
  v_night := prepare_norva_site_safety_shift_handover(
    null, (v_today - 1)::text, 'NIGHT', 'الإضاءة عند الرصيف 4 ضعيفة، وطُلب كشافان. لا أحد خلف الحائط بعد الثامنة.'
  ) ->> 'handoverId';
  v_morning := prepare_norva_site_safety_shift_handover(
    null, v_today::text, 'DAY',
    'The trench behind bay 6 stays closed until the cable is traced. The scaffold at the office building is half down: nobody on it.'
  ) ->> 'handoverId';
  perform set_config('request.jwt.claims', json_build_object('sub', auth_user_id)::text, true)
  from users where email = 'admin@demo.example';
  perform acknowledge_norva_site_safety_shift_handover(v_night, 'وصل الكشافان في السادسة');
  perform set_config('request.jwt.claims', '', true);
  update safety_shift_handovers set prepared_at = now() - interval '13 hours', acknowledged_at = now() - interval '12 hours 40 minutes'
  where id = v_night;
  update safety_shift_handovers set prepared_at = now() - interval '25 minutes' where id = v_morning;
end
$$;
