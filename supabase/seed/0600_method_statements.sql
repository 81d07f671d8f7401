-- Jobs planned step by step: one approved, one on its second version, one that waits for its approver, one that was sent
-- back, and a draft.
create function pg_temp.speak_as(p_email text) returns void language sql as $$
  select set_config('request.jwt.claims', coalesce(
    (select json_build_object('sub', auth_user_id) from users where email = p_email)::text, ''
  ), false)
$$;

-- `p_starts` is a day from today, `p_form` whatever else is written besides the steps.
create function pg_temp.describe(
  p_email text, p_title text, p_areas text, p_description text, p_steps jsonb, p_starts int default null, p_form jsonb default '{}'
) returns uuid language plpgsql as $$
declare
  v_id uuid;
  v_project safety_projects;
begin
  perform pg_temp.speak_as(p_email);
  select * into v_project from safety_projects where code = 'NG-014';
  v_id := create_norva_site_safety_method_statement(p_title, v_project.name, p_areas, p_description) ->> 'methodStatementId';
  perform set_norva_site_safety_record_scope('METHOD_STATEMENT', v_id, v_project.id, null);
  perform save_norva_site_safety_method_statement_steps(v_id, (
    select jsonb_agg(jsonb_build_object(
      'description', step ->> 0, 'activityKeys', step -> 1, 'contextFactors', step -> 2, 'equipment', step ->> 3
    )) from jsonb_array_elements(p_steps) step
  ));
  perform update_norva_site_safety_method_statement(v_id, p_form || jsonb_build_object('formDetails', jsonb_build_object(
    'startDate', current_date + p_starts, 'endDate', current_date + p_starts + 2
  ) || coalesce(p_form -> 'formDetails', '{}')));
  return v_id;
end
$$;

-- All that has become of it so far lies some days back.
create function pg_temp.begun(p_id uuid, p_days_ago int) returns void language sql as $$
  update safety_method_statements set
    created_at = created_at - p_days_ago * interval '1 day', approved_at = approved_at - (p_days_ago - 1) * interval '1 day'
  where id = p_id;
  delete from safety_record_events where record_id = p_id and action = 'UPDATED';
  update safety_record_events set
    created_at = created_at - (case action when 'CREATED' then p_days_ago else p_days_ago - 1 end) * interval '1 day'
  where record_id = p_id;
$$;

do $$
declare
  v_id uuid;
begin
  v_id := pg_temp.describe(
    'employee@demo.example', 'استبدال مضخة محطة الصرف رقم 2', 'محطة الصرف رقم 2، خلف المبنى ب',
    'المضخة القديمة تالفة. تعمل المحطة بالمضخة الاحتياطية حتى نهاية العمل.',
    '[
      ["تسوير المنطقة وتحويل مسار الشاحنات", [], ["VEHICLES"], "حواجز ولافتات"],
      ["فصل المضخة ووضع القفل والبطاقة", ["ISOLATION"], [], "أقفال وبطاقات وجهاز اختبار"],
      ["سحب مياه البيارة وغسلها من الأعلى", [], ["BIOLOGICAL", "SLIPS_TRIPS"], "مضخة غاطسة وخراطيم"],
      ["قياس هواء البيارة من أعلاها، ثم النزول وفك مسامير المضخة", ["CONFINED_SPACES"], ["LIGHTING"], "حامل ثلاثي وجهاز غازات ومروحة"],
      ["رفع المضخة القديمة وإنزال الجديدة", ["LIFTING"], [], "ونش 25 طنًا"],
      ["تجربة التشغيل وتسليم المنطقة", [], ["ELECTRICITY", "NOISE"], null]
    ]', 0, '{
      "department": "المرافق", "accessEgressMethod": "من البوابة 2، ثم السلم الثابت خلف المبنى ب",
      "emergencyProcedures": "لا ينزل أحد خلف مصاب. أوقف العمل، واتصل بفريق الإنقاذ، وارفع المصاب بالحامل الثلاثي.",
      "vehicleTrafficRequirements": "مراقب مرور أثناء وقوف الونش",
      "responsiblePersons": {
        "siteSupervisor": {"name": "عمرو حجازي", "role": "مشرف أعمال", "phone": "+20 100 555 0107"},
        "safetyOfficer": {"name": "كريم عبد الرحمن", "role": "مدير السلامة", "phone": "+20 100 555 0102"}
      },
      "workTeam": [{"name": "خالد إبراهيم", "job": "عامل ربط"}, {"name": "أحمد مصطفى", "job": "سائق ونش"}],
      "equipmentPpe": ["حامل ثلاثي وحزام كامل", "جهاز قياس أربعة غازات", "مروحة تهوية", "ونش 25 طنًا"],
      "formDetails": {
        "workTypes": ["ISOLATION", "CONFINED_SPACE", "LIFTING"], "assemblyPoint": "ساحة الانتظار أمام المبنى ب",
        "emergencyContacts": [
          {"name": "فريق الإنقاذ", "phone": "+20 100 555 0190"}, {"name": "عيادة الموقع", "phone": "+20 100 555 0191"}
        ]
      }
    }'
  );
  perform transition_norva_site_safety_method_statement_status(v_id, 'APPROVED', null);
  perform pg_temp.begun(v_id, 4);

  v_id := pg_temp.describe(
    'admin@demo.example', 'Pressure test of the fire water main', 'East road, gate 3 to block C',
    'Test at 14 bar for two hours, witnessed by the client.',
    '[
      ["Fill the main slowly and let the air out", [], ["SLIPS_TRIPS", "WEATHER"], "Filling pump, hoses"],
      ["Raise the pressure to 14 bar and hold it", [], ["PRESSURE"], "Test pump, two gauges"],
      ["Release the pressure and drain the main", [], ["PRESSURE", "SLIPS_TRIPS"], null]
    ]'
  );
  perform transition_norva_site_safety_method_statement_status(v_id, 'APPROVED', null);
  perform pg_temp.begun(v_id, 16);

  v_id := pg_temp.describe(
    'admin@demo.example', 'Take down the scaffold on the east facade', 'Block C, east facade',
    'Six lifts, from the top down. The pavement below stays closed.',
    '[
      ["Close the pavement and the doors below", [], ["FALLING_OBJECTS"], "Barriers, signs"],
      ["Take down boards, tubes and ties, lift by lift", ["SCAFFOLDING"], ["FALLING_OBJECTS", "WEATHER"], "Gin wheel, harnesses"],
      ["Stack the parts and load them onto the truck", [], ["MANUAL_LOADS", "VEHICLES"], "Forklift"]
    ]', 4, '{
      "contractorData": {"name": "Delta Scaffolding", "responsible": "Joseph Mathew", "phone": "+20 100 555 0321"},
      "responsiblePersons": {
        "siteSupervisor": {"name": "Amr Hegazy", "role": "Work supervisor", "phone": "+20 100 555 0107"}
      },
      "workTeam": [{"name": "Joseph Mathew", "job": "Scaffolder"}],
      "equipmentPpe": ["Harnesses with double lanyards", "Gin wheel, checked this month", "Barriers and signs"],
      "emergencyProcedures": "Somebody who hangs in a harness comes down within ten minutes: the rescue kit lies at the foot of the ladder.",
      "formDetails": {
        "workTypes": ["HEIGHT"], "assemblyPoint": "Car park at gate 3",
        "emergencyContacts": [{"name": "Site clinic", "phone": "+20 100 555 0191"}]
      }
    }'
  );
  perform submit_norva_site_safety_for_final_approval(
    'METHOD_STATEMENT', v_id, (select id from users where email = 'reviewer@demo.example'), 'The truck is booked for Sunday.'
  );
  perform pg_temp.begun(v_id, 1);

  v_id := pg_temp.describe(
    'employee@demo.example', 'خندق ماسورة الصرف خلف حائط الرصيف', 'حائط الرصيف، القطاع 6', 'خندق بعمق 1.1 م وطول 14 م، يُحفر يدويًا.',
    '[
      ["تحديد المسار على الأرض وتسويره", [], ["VEHICLES"], "حواجز"],
      ["الحفر اليدوي ووضع ناتج الحفر بعيدًا عن الحافة", ["EXCAVATION"], ["MANUAL_LOADS"], "معاول وجواريف"],
      ["إنزال الماسورة والردم", [], ["MANUAL_LOADS"], null]
    ]', 1
  );
  perform submit_norva_site_safety_for_final_approval(
    'METHOD_STATEMENT', v_id, (select id from users where email = 'admin@demo.example'), null
  );
  perform pg_temp.speak_as('admin@demo.example');
  perform transition_norva_site_safety_method_statement_status(
    v_id, 'REVISION_REQUIRED', 'The drawing shows no cables. Add a scan of the ground before the first spade.'
  );
  perform pg_temp.begun(v_id, 2);

  perform pg_temp.describe(
    'employee@demo.example', 'لحام حوامل المواسير في غرفة المضخات', 'غرفة المضخات، البدروم', null,
    '[["إخلاء الغرفة من المواد القابلة للاحتراق", [], ["FIRE"], null], ["لحام الحوامل في السقف", ["HOT_WORK"], ["WELDING_FUMES"], "ماكينة لحام"]]'
  );
  perform pg_temp.speak_as(null);
end
$$;
