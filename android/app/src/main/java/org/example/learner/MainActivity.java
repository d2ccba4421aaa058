package org.example.learner;

import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {}
