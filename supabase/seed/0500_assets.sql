-- Machines and devices in every state that somebody has to deal with. Days count from today.
with asset (code, type, name, manufacturer, model, project, area, owner, responsible, load, lifecycle) as (values
  ('CR-0002', 'MOBILE_CRANE', 'Mobile crane 50 t', 'Nordhaven', 'NH-50T', 'NG-014', 'Berth 4', null, 'supervisor@demo.example', 50, 'IN_SERVICE'),
  ('SL-0148', 'CHAIN_SLING', 'Chain sling, 2 legs, 13 mm', 'Kessler', 'G80-2', 'NG-014', 'Rigging store', null, 'supervisor@demo.example', 7.5, 'IN_SERVICE'),
  ('SC-0019', 'SCISSOR_LIFT', 'Scissor lift 12 m', 'Altora', 'SL-12E', 'NG-014', 'Warehouse 2', 'Delta Scaffolding', 'employee@demo.example', 0.32, 'IN_SERVICE'),
  ('EX-0007', 'EXCAVATOR', 'Excavator 21 t', 'Nordhaven', 'EX-210', 'NG-014', 'Quay wall, north end', null, 'supervisor@demo.example', null, 'IN_SERVICE'),
  ('GD-0004', 'GAS_DETECTOR', 'Gas detector, 4 gases', 'Sensa', 'Q4', 'NG-014', 'Safety office', null, 'employee@demo.example', null, 'IN_SERVICE'),
  ('TW-0002', 'TORQUE_WRENCH', 'Torque wrench 200-1000 Nm', 'Kessler', 'TW-1000', 'NG-014', 'Workshop', null, 'admin@demo.example', null, 'IN_SERVICE'),
  ('FL-0003', 'FORKLIFT', 'رافعة شوكية 3 طن', 'Altora', 'F-30', 'NG-017', 'المخزن الرئيسي', null, 'employee@demo.example', 3, 'IN_SERVICE'),
  ('SF-0012', 'SCAFFOLD', 'سقالة واجهة المبنى الإداري', null, null, 'NG-017', 'المبنى الإداري', 'Delta Scaffolding', 'supervisor@demo.example', null, 'IN_SERVICE'),
  ('PV-0001', 'PRESSURE_VESSEL', 'خزان هواء مضغوط 500 لتر', 'Kessler', 'AR-500', 'NG-017', 'غرفة الضواغط', null, 'admin@demo.example', null, 'IN_SERVICE'),
  ('GN-0001', 'GENERATOR', 'مولد كهرباء 250 كيلو فولت أمبير', 'Nordhaven', 'GS-250', 'NG-017', 'ساحة المعدات', null, 'admin@demo.example', null, 'UNDER_MAINTENANCE'),
  ('FE-0031', 'FIRE_EXTINGUISHER', 'طفاية حريق بودرة 6 كجم', null, null, 'NG-017', 'البوابة 3', null, 'employee@demo.example', null, 'IN_SERVICE'),
  ('GR-0009', 'ANGLE_GRINDER', 'Angle grinder 230 mm', 'Kessler', 'AG-230', null, 'Workshop', null, null, null, 'IN_SERVICE'),
  ('WM-0006', 'WELDING_MACHINE', 'Welding machine 400 A', 'Kessler', 'WM-400', 'NG-014', 'Workshop', null, 'supervisor@demo.example', null, 'IN_SERVICE'),
  ('HR-0020', 'HARNESS', 'Full-body harness, size L', 'Altora', 'FB-2', null, null, null, null, null, 'RETIRED')
)
insert into safety_equipment (
  organization_id, asset_type_id, asset_code, serial_number, name, manufacturer, model, project_id, site_id,
  department_area, owner_contractor, contractor_id, responsible_user_id, safe_working_load, safe_working_load_unit,
  examination_basis, lifecycle_status, installation_date, created_by, created_at
)
select
  organization.id, type.id, asset.code, 'SN' || abs(hashtext(asset.code)) % 100000, asset.name, manufacturer, model,
  project.id, site_id, area, owner, contractor.id, person.id, load, case when load is not null then 't' end,
  case when load is not null then 'TWELVE_MONTHS' end, lifecycle, private.today(organization.id) - 400, admin.id,
  now() - interval '200 days'
from asset
join organizations organization on organization_code = 'NILE-GATE'
join safety_asset_types type on type.code = asset.type
join users admin on admin.email = 'admin@demo.example'
left join safety_projects project on project.code = asset.project
left join contractors contractor on contractor.name = owner
left join users person on person.email = responsible;

-- `ago` is when each was inspected last. Those that are inspected every month were inspected in the months before, too.
with last (code, ago, due, result, notes) as (values
  ('CR-0002', 12, 18, 'PASS', null),
  ('SL-0148', 40, 50, 'PASS', null),
  ('SC-0019', 0, 30, 'FAIL', 'Taken out of use and locked.'),
  ('EX-0007', 36, -6, 'CONDITIONAL', null),
  ('GD-0004', 20, 10, 'PASS', null),
  ('WM-0006', 4, 26, 'FAIL', 'Cable replaced since. It has to be inspected again before use.'),
  ('FL-0003', 2, 28, 'CONDITIONAL', null),
  ('SF-0012', 7, 0, 'PASS', null),
  ('PV-0001', 90, 275, 'PASS', null),
  ('GN-0001', 15, 15, 'PASS', null),
  ('FE-0031', 9, 21, 'PASS', null)
)
insert into safety_equipment_inspections (
  organization_id, equipment_id, template_id, result, notes, inspected_at, next_due_at, inspected_by, performed_by_user_id,
  performed_by_name, performed_by_company, performed_by_qualification, performed_by_job_title, created_at
)
select
  asset.organization_id, asset.id, template.id, case when months = 0 then result else 'PASS' end,
  case when months = 0 then last.notes end, made_at,
  private.today(asset.organization_id) + due - months * 30, inspector.id,
  case when code not in ('CR-0002', 'PV-0001') then inspector.id end,
  case when code in ('CR-0002', 'PV-0001') then 'م. هشام رشدي' end,
  case when code in ('CR-0002', 'PV-0001') then 'Red Sea Inspection' end,
  case when code in ('CR-0002', 'PV-0001') then 'LEEA 4471' end,
  case when code in ('CR-0002', 'PV-0001') then 'Lifting equipment examiner' else 'HSE engineer' end, made_at
from last
join safety_equipment asset on asset_code = code
join safety_inspection_templates template using (asset_type_id)
join users inspector on inspector.email = 'employee@demo.example'
cross join generate_series(0, 4) months
cross join lateral (select now() - interval '2 hours' - (ago + months * 30) * interval '1 day' as made_at) made
where months = 0 or ago + due = 30;

-- What was found at the last inspection of each. The welding machine's was put right: it waits to be inspected again.
with found (code, item, severity, category, due, notes, closed) as (values
  ('SC-0019', 'Emergency lowering works from the ground', 'CRITICAL', 'A', null::int, 'The valve opens, but the platform stays up.', null),
  ('WM-0006', 'Cable, plug and casing have no cuts, taped repairs or bare wires', 'CRITICAL', 'A', null, 'Bare copper beside the plug.', 'New cable fitted and tested.'),
  ('FL-0003', 'Hydraulic hoses and cylinders neither leak nor chafe', 'HIGH', 'B', 5, 'خرطوم ميل الصاري يرشح عند الوصلة.', null),
  ('EX-0007', 'Mirrors, cameras, windows and lights are clean and whole', 'LOW', 'C', null, 'Right-hand mirror is cracked at its edge.', null)
), defect as (
  select inspection.*, item.id as item_id, item.name, impact, severity, category, due, found.notes as item_notes, closed
  from found
  join safety_equipment asset on asset_code = code
  join lateral (
    select * from safety_equipment_inspections where equipment_id = asset.id order by inspected_at desc limit 1
  ) inspection on true
  join safety_inspection_template_items item on item.template_id = inspection.template_id and item.name = found.item
), answer as (
  insert into safety_inspection_item_results (
    organization_id, inspection_id, template_item_id, outcome, numeric_value, notes
  )
  select
    inspection.organization_id, inspection.id, item.id,
    case when answer_type = 'PASS_FAIL' then case when defect.id is null then 'PASS' else 'FAIL' end end,
    -- The meter runs six hours a day.
    case when answer_type = 'NUMERIC' then 4180 - extract(day from now() - inspection.inspected_at) * 6 end, item_notes
  from safety_equipment_inspections inspection
  join safety_inspection_template_items item using (template_id)
  left join defect on defect.id = inspection.id and item_id = item.id
)
insert into safety_findings (
  organization_id, equipment_id, inspection_id, template_item_id, severity, impact, defect_category, description,
  notes, responsible_user_id, due_date, status, closure_note, closed_by, closed_at, created_at
)
select
  defect.organization_id, equipment_id, defect.id, item_id, severity, impact, category, defect.name, item_notes, responsible_user_id,
  private.today(defect.organization_id) + due, case when closed is null then 'OPEN' else 'CLOSED' end, closed,
  case when closed is not null then responsible_user_id end, case when closed is not null then now() - interval '1 day' end,
  inspected_at
from defect join safety_equipment asset on asset.id = equipment_id;

-- The crane's was renewed: its old one no longer counts.
insert into safety_equipment_certificates (
  organization_id, equipment_id, certificate_type, certificate_number, issued_by, issued_at, expires_at,
  is_asset_use_blocking, created_by, created_at
)
select
  organization_id, asset.id, type, number, issuer, private.today(organization_id) + expires - 365,
  private.today(organization_id) + expires, blocks, asset.created_by, now() + (expires - 365) * interval '1 day'
from (values
  ('CR-0002', 'Thorough examination', 'TE-1907', 'Red Sea Inspection', -12, true),
  ('CR-0002', 'Thorough examination', 'TE-2231', 'Red Sea Inspection', 353, true),
  ('SL-0148', 'Proof load test', 'PL-0312', 'Red Sea Inspection', 6, true),
  ('PV-0001', 'اختبار ضغط هيدروستاتيكي', 'HT-118', 'مكتب التفتيش الصناعي', -3, false)
) certificate (code, type, number, issuer, expires, blocks)
join safety_equipment asset on asset_code = code;

insert into safety_asset_calibrations (
  organization_id, equipment_id, calibrated_at, result, next_due_at, provider_name, certificate_number, recorded_by, created_at
)
select
  organization_id, asset.id, private.today(organization_id) + due - days, 'PASS', private.today(organization_id) + due,
  'Canal Metrology Laboratory', number, asset.created_by, now() + (due - days) * interval '1 day'
from (values ('GD-0004', 180, 9, 'CAL-8841'), ('TW-0002', 365, -4, 'CAL-7702')) calibration (code, days, due, number)
join safety_equipment asset on asset_code = code;

-- Labels hang on whatever somebody has to be able to ask about on site.
insert into safety_qr_tokens (organization_id, entity_type, entity_id, created_by)
select organization_id, 'EQUIPMENT', id, created_by from safety_equipment
where asset_code in ('CR-0002', 'SL-0148', 'SC-0019', 'EX-0007', 'FL-0003', 'SF-0012');
