-- Plans of which one is due for a drill, chemicals of which one has no data sheet, protective equipment that has to be
-- replaced, examinations, walks over the site, and the committee that looks at all of it.
do $$
declare
  v_organization constant uuid := md5('NILE-GATE')::uuid;
  v_admin constant uuid := md5('admin@demo.example')::uuid;
  v_today constant date := private.today(v_organization);
  v_quay constant uuid := (select id from safety_projects where code = 'NG-014');
  v_plant constant uuid := (select id from safety_projects where code = 'NG-017');
begin
  insert into safety_emergency_plans (
    id, organization_id, title, project_id, scenarios, assembly_points, contacts, drill_interval_days,
    authority_notified_at, status, created_by, created_at
  ) values
    (
      md5('quay plan')::uuid, v_organization, 'Safaga quay: fire and man overboard', v_quay, '{FIRE, EVACUATION, MEDICAL, OTHER}',
      'Gate 2, beside the water tank', '[
        {"role": "Incident commander", "name": "Karim Abdelrahman", "phone": "+20 100 555 0110"},
        {"role": "Port fire station", "name": "", "phone": "180"},
        {"role": "Ambulance", "name": "", "phone": "123"}
      ]', 90, v_today - 180, 'ACTIVE', v_admin, now() - interval '190 days'
    ),
    (
      md5('plant plan')::uuid, v_organization, 'وحدة الأمونيا: تسرب غاز', v_plant, '{CHEMICAL_SPILL, EVACUATION, CONFINED_SPACE_RESCUE}',
      'البوابة 3 إذا كانت الريح شمالية، والبوابة 1 في غير ذلك', '[
        {"role": "قائد الطوارئ", "name": "سارة فؤاد", "phone": "+20 100 555 0117"},
        {"role": "غرفة تحكم المصنع", "name": "", "phone": "داخلي 444"},
        {"role": "الحماية المدنية", "name": "", "phone": "180"}
      ]', 60, null, 'ACTIVE', v_admin, now() - interval '70 days'
    ),
    (
      md5('old plan')::uuid, v_organization, 'Safaga quay: mobilisation phase', v_quay, '{FIRE}', 'Site office', '[]', null, v_today - 240,
      'SUPERSEDED', v_admin, now() - interval '245 days'
    );
  insert into safety_emergency_drills (
    organization_id, plan_id, project_id, scenario, conducted_at, participants, evacuation_seconds, observations, lessons, created_by
  ) values
    (
      v_organization, md5('quay plan')::uuid, v_quay, 'EVACUATION', now() - interval '86 days', 64, 245,
      'The crane operator could not hear the horn', 'A radio call to every crane goes with the horn', v_admin
    ),
    (
      v_organization, md5('quay plan')::uuid, v_quay, 'FIRE', now() - interval '178 days', 41, 390,
      'توقفت المجموعة عند البوابة المغلقة', 'تبقى البوابة 2 بلا قفل في أوقات العمل', v_admin
    );

  insert into safety_chemicals (
    id, organization_id, name, trade_name, cas_number, supplier, ghs_pictograms, signal_word, hazard_statements,
    storage_location, max_quantity, quantity_unit, label_in_place, sds_revision_date, sds_path, authority_notified_at,
    project_id, notes, status, created_by, created_at
  )
  select
    md5(chemical.name)::uuid, v_organization, chemical.name, trade_name, cas_number, supplier, pictograms::text[], signal_word,
    statements, place, quantity, unit, has_label, v_today - sds_age, case when sds_age is not null then concat_ws(
      '/', v_organization, 'CHEMICAL', md5(chemical.name)::uuid, 'safety-data-sheet.pdf'
    ) end, v_today - notified, project, notes, status, v_admin, now() - interval '100 days'
  from (values
    (
      'Acetone', 'Cleaner AC-5', '67-64-1', 'Delta Chemicals', '{GHS02, GHS07}', 'DANGER', 'H225, H319, H336',
      'Paint store, cabinet 2', 40, 'L', true, 210, 95, v_quay, null, 'IN_USE'
    ),
    (
      'أمونيا لا مائية', null, '7664-41-7', 'شركة الدلتا للأسمدة', '{GHS04, GHS05, GHS06, GHS09}', 'DANGER', 'H221, H280, H314, H331, H400',
      'خزانات المصنع، خارج حدود العمل', null, null, true, 320, 60, v_plant, 'تخص العميل، وعمالنا قريبون منها', 'IN_USE'
    ),
    (
      'راتنج إيبوكسي', 'Grout EP 30', '25068-38-6', 'Nile Coatings', '{GHS07, GHS09}', 'WARNING', 'H315, H317, H319, H411',
      'حاوية 4', 120, 'kg', false, null::int, null::int, v_quay, null, 'IN_USE'
    ),
    (
      'Diesel', null, '68334-30-5', 'Misr Petroleum', '{GHS02, GHS07, GHS08, GHS09}', 'DANGER', 'H226, H304, H332, H351, H411',
      'Bunded tank, gate 1', 3000, 'L', true, 400, 95, v_quay, null, 'IN_USE'
    ),
    (
      'Xylene thinner', 'TH-12', '1330-20-7', 'Delta Chemicals', '{GHS02, GHS07}', 'WARNING', 'H226, H312, H332, H315',
      null, null, null, false, null, null, v_quay, 'Replaced by a water-based paint', 'DISCONTINUED'
    )
  ) chemical (
    name, trade_name, cas_number, supplier, pictograms, signal_word, statements, place, quantity, unit, has_label, sds_age,
    notified, project, notes, status
  );
  insert into safety_permit_chemicals
  select id, md5('Diesel')::uuid from safety_permits
  where project_id = v_quay and permit_type = 'GENERAL' and private.is_working(status) limit 1;

  insert into safety_ppe_issues (
    organization_id, worker_id, item, item_name, quantity, size, issued_at, replacement_due, returned_at, signature_path, issued_by
  )
  select
    v_organization, md5(worker)::uuid, item, item_name, quantity, size, v_today - age, v_today + days_left, v_today - returned,
    concat_ws('/', v_organization, 'PPE_ISSUE', md5(worker)::uuid, 'receipt.png'), md5('supervisor@demo.example')::uuid
  from (values
    ('D-201', 'HARNESS', null, 1, null, 350, -3, null::int),
    ('D-201', 'HELMET', null, 1, null, 350, 400, null),
    ('D-201', 'GLOVES', null, 2, 'L', 20, 10, null),
    ('W-101', 'FACE_SHIELD', null, 1, null, 60, 300, null),
    ('W-101', 'OTHER', 'مئزر لحام جلدي', 1, 'XL', 60, null::int, null),
    ('W-101', 'SAFETY_SHOES', null, 1, '43', 200, 160, 60)
  ) issue (worker, item, item_name, quantity, size, age, days_left, returned);
  insert into private.placed_signatures
  select distinct on (signature_path) signature_path, 'PPE_ISSUE', id from safety_ppe_issues order by signature_path, id;

  insert into safety_medical_exams (
    organization_id, worker_id, exam_type, exam_date, result, restrictions, next_due_at, physician, facility, recorded_by, created_at
  )
  select
    v_organization, md5(worker)::uuid, type, v_today - age, result, restrictions, v_today + days_left, physician,
    'مستشفى سفاجا المركزي', md5('supervisor@demo.example')::uuid, now() - age * interval '1 day'
  from (values
    ('W-101', 'PERIODIC', 363, 'FIT', null, 2, 'د. منى عبد العزيز'),
    ('W-103', 'PERIODIC', 380, 'FIT', null, -15, 'Dr. Hany Wadie'),
    ('W-105', 'PRE_EMPLOYMENT', 45, 'FIT', null, 320, 'Dr. Hany Wadie'),
    ('D-201', 'PERIODIC', 120, 'FIT', null, 245, 'د. منى عبد العزيز'),
    ('W-102', 'RETURN_TO_WORK', 9, 'FIT_WITH_RESTRICTIONS', 'لا يرفع أكثر من 10 كجم حتى الفحص القادم', 21, 'د. منى عبد العزيز')
  ) exam (worker, type, age, result, restrictions, days_left, physician);

  insert into safety_committee_members (organization_id, person_name, user_id, committee_role, qualification, appointed_at, active)
  select v_organization, person.name, users.id, role, qualification, v_today - age, is_active
  from (values
    ('Hala Mansour', 'owner', 'CHAIR', null, 400, true),
    ('Karim Abdelrahman', 'admin', 'SAFETY_OFFICER', 'NEBOSH IGC', 400, true),
    ('سارة فؤاد', 'employee', 'SECRETARY', 'دبلوم السلامة والصحة المهنية', 200, true),
    ('رامي فتحي', null, 'WORKER_REPRESENTATIVE', null, 200, true),
    ('Nabil Rashad', null, 'WORKER_REPRESENTATIVE', null, 400, false)
  ) person (name, account, role, qualification, age, is_active)
  left join users on email = account || '@demo.example';
  insert into safety_committee_meetings (
    organization_id, held_at, attendees, agenda, minutes, decisions, next_meeting_at, created_by
  ) values
    (
      v_organization, v_today - 24, '{Hala Mansour, Karim Abdelrahman, سارة فؤاد, رامي فتحي}', 'حوادث الشهر، مهمات الوقاية للصيف',
      'عُرضت ثلاثة حوادث وشيكة عند ونش الرصيف، كلها في تبديل الوردية. طلب ممثل العمال مظلات عند الحائط.',
      E'إشارة واحدة للونش في كل وردية.\nمظلتان قبل نهاية الأسبوع.', v_today + 6, v_admin
    ),
    (
      v_organization, v_today - 55, '{Hala Mansour, Karim Abdelrahman}', null,
      'The drill of last month was discussed. Horn and radio are to be tested every Sunday.', null, v_today - 24, v_admin
    );

  insert into safety_shift_inspections (
    organization_id, shift_date, shift, inspector_name, project_id, site_id, location, notes, items, issues, signature_path, recorded_by, created_at
  )
  select
    v_organization, v_today - ago, shift, 'محمود السيد', v_quay, (select site_id from safety_projects where id = v_quay), null, notes, (
      select jsonb_agg(jsonb_build_object(
        'key', key, 'label', key, 'category', category, 'status', case when key = wrong then 'NOT_OK' when key = 'EXCAVATIONS' and ago > 3 then 'NA' else 'OK' end,
        'note', case when key = wrong then note else '' end
      ) order by place)
      from (values
        (1, 'HOUSEKEEPING', 'HOUSEKEEPING'), (2, 'ACCESS_EGRESS', 'HOUSEKEEPING'), (3, 'PPE_COMPLIANCE', 'PPE'),
        (4, 'BARRIERS_SIGNAGE', 'OTHER'), (5, 'WORK_AT_HEIGHT', 'WORK_AT_HEIGHT'), (6, 'SCAFFOLD_TAGS', 'SCAFFOLDING'),
        (7, 'EXCAVATIONS', 'EXCAVATION'), (8, 'LIFTING_OPERATIONS', 'LIFTING'), (9, 'ELECTRICAL', 'ELECTRICAL'),
        (10, 'FIRE_EXTINGUISHERS', 'FIRE'), (11, 'FIRST_AID', 'OTHER'), (12, 'VEHICLES_TRAFFIC', 'TRAFFIC'),
        (13, 'CHEMICAL_STORAGE', 'CHEMICALS'), (14, 'WELFARE', 'OTHER')
      ) item (place, key, category)
    ), case when wrong is null then 0 else 1 end,
    concat_ws('/', v_organization, 'SIGNATURE_CREDENTIAL', md5('supervisor@demo.example')::uuid, 'signature.png'),
    md5('supervisor@demo.example')::uuid, now() - ago * interval '1 day'
  from (values
    (1, 'MORNING', null, null, null),
    (1, 'EVENING', 'FIRE_EXTINGUISHERS', 'طفاية ورشة النجارة فارغة', null),
    (2, 'MORNING', 'SCAFFOLD_TAGS', 'بطاقة السقالة عند الحائط 5 ممزقة', 'ريح قوية بعد الظهر'),
    (4, 'MORNING', null, null, null)
  ) inspection (ago, shift, wrong, note, notes);
  insert into private.placed_signatures select signature_path, 'SHIFT_INSPECTION', id from safety_shift_inspections;
end
$$;
